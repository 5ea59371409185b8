// A rocket and another rocket or a bomb: rockets fly off, with a bomb several side by side.
#include "app/audio/AudioManager.h"
#include "foundation/common/Objects.h"
#include "level/balls/special/RocketRows.h"
#include "level/balls/special/SpecialMerge.h"

class RocketMerge : public SpecialMerge {
 public:
  std::vector<float> RotationsOfRocketsToSend;  // degrees
  Template RocketFlyTemplate;
  RocketBallExplosionAreaProperties ExplosionAreaProperties;

 protected:
  explicit RocketMerge(GameAudioNames sound) : sound(sound) {}
  virtual void Widen(RocketRows&) const {}

 private:
  Routine Play(MainAndSubType first, MainAndSubType) override {
    AudioManager::Instance->PlaySoundOneShot(sound);
    co_await PlayClip(animator, "Merge");
    AudioManager::Instance->PlaySoundOneShot(GameAudioNames::PowerRocket);
    RocketRows rows{RocketFlyTemplate, first, RotationsOfRocketsToSend, ExplosionAreaProperties};
    Widen(rows);
    rows.Send(SearchBoosters());
  }
  GameAudioNames sound;
};
DESCRIBE(RocketMerge, RotationsOfRocketsToSend, RocketFlyTemplate, ExplosionAreaProperties)

class RocketRocketMerge : public RocketMerge {
 public:
  RocketRocketMerge() : RocketMerge(GameAudioNames::RocketRocketMerge) {}

 private:
  std::pair<int, int> Worth(const ScoresEditorClass& scores) const override {
    int each = scores.rocket * scores.rocketRocketCoef;
    return {each, each};
  }
};
DESCRIBE(RocketRocketMerge)

class RocketBombMerge : public RocketMerge {
 public:
  RocketBombMerge() : RocketMerge(GameAudioNames::RocketBombMerge) {}
  int NumberOfExtraRockets = 3;        // side by side
  float RocketsDistanceAmount = 0.2f;  // metres between two of them

 private:
  std::pair<int, int> Worth(const ScoresEditorClass& scores) const override {
    return {scores.bomb * scores.bombRocketCoef, scores.rocket * scores.bombRocketCoef};
  }
  void Widen(RocketRows& rows) const override {
    rows.inRow = NumberOfExtraRockets;
    rows.distance = RocketsDistanceAmount;
  }
};
DESCRIBE(RocketBombMerge, NumberOfExtraRockets, RocketsDistanceAmount)
