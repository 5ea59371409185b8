// Obstacles that only pops of one kind of ball break, those of their colour: boxes and water balloons.
#pragma once
#include "engine/View.h"
#include "level/balls/BallBase.h"
#include "level/balls/BaseBallInfoAsset.h"

class ColoredObstacleInfoSO : public BaseBallInfoAsset {
 public:
  std::string MainTypeGetAffectedFrom, SubTypeGetAffectedFrom;  // what breaks it
  Sprite ObstacleSprite;
};

class ColoredObstacle : public BallBase {
 public:
  virtual void Wear(const ColoredObstacleInfoSO& info) { ObstacleSR->Sprite = info.ObstacleSprite; }

 private:
  Ref<Picture> ObstacleSR;
};
