// Boulders crack and shrink in turns until nothing is left of them.
#pragma once
#include "engine/Drawing.h"
#include "level/balls/BallBase.h"
#include "level/balls/BaseBallInfoAsset.h"

class MissionBoulderCollectBallInfoSO : public BaseBallInfoAsset {
 public:
  Sprite MissionBoulderCollectSprite, MissionBoulderCollectCrackedSprite;
};

struct BallMissionBoulderCollectData {  // in the level file
  float StartSize = 0.8f;               // of the smallest; larger ones are so many times as large
  float StepSizeAddition = 0.8f;        // or so much larger for each time: see HasOwnSteps
  int AmountToDestroy = 0;              // times that it still has to shrink
  int CrackCounter = 1;                 // hits before it shrinks
};

class BallMissionBoulderCollect : public BallBase {
 public:
  void ApplyScale() override;  // by its hits, not by its designer
  bool CanBeTeleported() const override {
    return BallBase::CanBeTeleported() && MissionBoulderCollectData.AmountToDestroy < 2;
  }

  BallMissionBoulderCollectData MissionBoulderCollectData;
  bool HasOwnSteps = false;  // its StepSizeAddition counts
  Ref<Picture> MissionBoulderCollectSR;
  Sprite MissionBoulderSprite, MissionBoulderCrackedSprite;

 private:
  int Worth(const ScoresEditorClass& scores) const override;
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override;
};
