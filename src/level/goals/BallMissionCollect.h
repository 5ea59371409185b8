// Fruit and vegetables to collect. One with several pictures takes as many hits.
#pragma once
#include "engine/Drawing.h"
#include "level/balls/BallBase.h"
#include "level/balls/BaseBallInfoAsset.h"

class MissionCollectBallInfoSO : public BaseBallInfoAsset {
 public:
  std::vector<Sprite> MissionCollectSprites;  // with no hits left, with one, and so on
  Template MissionCollectExplodeParticle;
};

class BallMissionCollect : public BallBase {
 public:
  void ShowHitsLeft() const;

  int AmountToDestroy = 0;  // hits left, after which the next one collects it
  std::vector<Sprite> MissionCollectSprites;
  Template MissionCollectExplodeParticleTemplate;

 private:
  int Worth(const ScoresEditorClass& scores) const override;
  Ref<Picture> MissionCollectSR;
};
