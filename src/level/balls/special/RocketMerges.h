// A rocket and another rocket or a bomb: rockets fly off, with a bomb several side by side.
#pragma once
#include "app/audio/SoundNames.h"
#include "level/balls/special/RocketRows.h"
#include "level/balls/special/SpecialMerge.h"

class RocketMerge : public SpecialMerge {
 public:
  std::vector<float> RotationsOfRocketsToSend;  // degrees
  Template RocketFlyTemplate;
  RocketBallExplosionAreaProperties ExplosionAreaProperties;

 protected:
  explicit RocketMerge(GameAudioNames sound) : sound(sound) {}
  virtual void Send(RocketRows rows) const { rows.Send(SearchBoosters()); }

 private:
  Routine Play(MainAndSubType first, MainAndSubType) override;
  GameAudioNames sound;
};

class RocketBombMerge : public RocketMerge {
 public:
  RocketBombMerge();
  int NumberOfExtraRockets = 3;                 // side by side
  float RocketsDistanceAmount = 0.2f;           // metres between two of them
  float RocketsStart = 0;                       // metres from the middle, at least
  std::vector<float> RotationsOfSingleRockets;  // degrees, where one flies alone

 protected:
  std::pair<int, int> Worth(const ScoresEditorClass& scores) const override;

 private:
  void Send(RocketRows rows) const override;
};
