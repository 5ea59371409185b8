// The pictures of one colour of balls.
#pragma once
#include "level/balls/BaseBallInfoAsset.h"

class NormalBallInfoSO : public BaseBallInfoAsset {
 public:
  Sprite BallColorSprite;                                                    // without an emblem
  Sprite BallIconSprite, RocketIconSprite, BombIconSprite, DiscoIconSprite;  // its emblems
};
