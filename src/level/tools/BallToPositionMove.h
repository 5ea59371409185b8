// The way of a ball to another place: it swings aside in the middle. Its progress runs from 0 to 1.
#pragma once
#include "level/balls/BallBase.h"

struct BallToPositionMove {
  BallToPositionMove(Ref<BallBase> ball, Vector2 toPosition);
  Vector2 At(float progress) const { return {MoveCurveX.At(progress), MoveCurveY.At(progress)}; }

  Ref<BallBase> Ball;
  Vector2 BallPosition, ToPosition;
  float angle = 0;       // degrees
  Vector2 AngledVector;  // so far aside
  Curve MoveCurveX, MoveCurveY;
};
