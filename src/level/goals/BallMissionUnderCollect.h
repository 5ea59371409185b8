// Patches of ground to clear. Their ivy twines around the balls that lie there.
#pragma once
#include "engine/Drawing.h"
#include "level/balls/BallBase.h"
#include "level/balls/BaseBallInfoAsset.h"

class MissionUnderCollectBallInfoSO : public BaseBallInfoAsset {
 public:
  Sprite UnderCollectBackFillTexture, UnderCollectTexture;
  Template IvyTemplateObj;
};

class BallMissionUnderCollect : public BallBase {
 public:
  Ref<Picture> UnderCollectSR;         // the ground
  Ref<Picture> UnderCollectTextureSR;  // and what grows on it

 private:
  int Worth(const ScoresEditorClass& scores) const override;
};
