// Fruit and vegetables to collect. One with several pictures takes as many hits.
#pragma once
#include "engine/Drawing.h"
#include "level/balls/BallBase.h"
#include "level/balls/BaseBallInfoAsset.h"

struct FruitShape {  // the capsule that fits the picture
  Vector2 Size{1.04f, 1.04f}, Offset;
  float Lean = 0;  // degrees by which the fruit leans in its picture
  bool IsLong() const { return Size.x < 0.85f * Size.y; }
};

class MissionCollectBallInfoSO : public BaseBallInfoAsset {
 public:
  FruitShape Shape;
  std::vector<Sprite> MissionCollectSprites;  // with no hits left, with one, and so on
  Template MissionCollectExplodeParticle;
};

class BallMissionCollect : public BallBase {
 public:
  void ShowHitsLeft() const;
  void TakeShape(const FruitShape& shape);

  int AmountToDestroy = 0;  // hits left, after which the next one collects it
  std::vector<Sprite> MissionCollectSprites;
  Template MissionCollectExplodeParticleTemplate;

 private:
  int Worth(const ScoresEditorClass& scores) const override;
  Ref<Picture> MissionCollectSR;
};
