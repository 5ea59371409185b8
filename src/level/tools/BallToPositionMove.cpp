/*
 * Lays out a ball's way once, as separate curves for x and y. Only x gets a middle key, pushed
 * aside by the x part of a vector a third as long as the way.
 */
#include "level/tools/BallToPositionMove.h"

#include "app/flyins/BentPath.h"

BallToPositionMove::BallToPositionMove(Ref<BallBase> ball, Vector2 toPosition)
    : Ball(ball), BallPosition(ball->object->Position()), ToPosition(toPosition) {
  Vector2 from = BallPosition, to = ToPosition;
  angle = AngleBetween(to, from);
  if (from.x < to.x) angle = 360 - angle;
  AngledVector = Vector2{Distance(from, to) / 3, 0}.Turned(angle);
  // From x 0 to 4 with an AngledVector.x of 1, the middle key is at 3 instead of 2.
  MoveCurveX.Keys = {{0, from.x}, {0.5f, AngledVector.x + (from.x + to.x) / 2}, {1, to.x}};
  Smooth(MoveCurveX, 0, 0.25f);
  Smooth(MoveCurveX, 1, 1);
  Smooth(MoveCurveX, 2, 0.25f);
  MoveCurveY.Keys = {{0, from.y}, {1, to.y}};
}
