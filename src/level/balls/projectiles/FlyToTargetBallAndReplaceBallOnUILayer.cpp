/*
 * Flies in the coordinates of the top bar while its ball lives in those of the field, so positions
 * are converted on the way in and back again for the new ball. The point it steers to is fixed
 * when the ball is chosen and refreshed before the replacement.
 */
#include "level/balls/projectiles/FlyToTargetBallAndReplaceBallOnUILayer.h"

#include "level/core/Interaction.h"
#include "level/view/UIAndWorldCameraPosExchanger.h"

DESCRIBE(FlyToTargetBallAndReplaceBallOnUILayer, MinimumVelocity)

Ref<BallBase> FlyToTargetBallAndReplaceBallOnUILayer::FindSuitableBall() {
  auto ball = replacement.FindTarget();
  if (ball) target = UIAndWorldCameraPosExchanger::ConvertWorldToUIWorldCameraPos(ball->object->Position());
  return ball;
}

Vector2 FlyToTargetBallAndReplaceBallOnUILayer::FirstDirection() const {
  Vector2 way = target - object->Position();
  // A way of length zero has no direction and would divide by zero, so it is returned as it is.
  return way.Length() > 0 ? way * (1 / way.Length()) : way;
}

Vector2 FlyToTargetBallAndReplaceBallOnUILayer::Adjusted(Vector2 velocity) const {
  // Raises the size of each part but keeps its sign: with a minimum of 1, -0.3 becomes -1 and 4
  // stays 4.
  auto atLeast = [this](float part) { return std::copysign(std::max(std::abs(part), MinimumVelocity), part); };
  return {atLeast(velocity.x), atLeast(velocity.y)};
}

Routine FlyToTargetBallAndReplaceBallOnUILayer::Fly() {
  static constexpr float secondsToLive = 0.25f;
  {
    // Both end with this block, so the short wait before the object is destroyed doesn't hold them
    // open.
    Interaction flight("FlyToTargetAndReplaceUI"), game("Game");
    co_await Steer();
    Replace();
  }
  ObjRB->Velocity = {};
  co_await Seconds(secondsToLive);
  object->Destroy();
}

void FlyToTargetBallAndReplaceBallOnUILayer::Land() {
  // Less than any time flown, so IsOnItsWay turns false at its next check and Steer ends. Fly then
  // goes on to Replace as after a normal flight.
  MaxFlightTime = -1;
  if (!BallToFlyTo) return;
  object->SetPosition(UIAndWorldCameraPosExchanger::ConvertWorldToUIWorldCameraPos(BallToFlyTo->object->Position()));
}

// The ball may have moved meanwhile.
void FlyToTargetBallAndReplaceBallOnUILayer::Replace() {
  if (!BallToFlyTo) return;
  target = UIAndWorldCameraPosExchanger::ConvertWorldToUIWorldCameraPos(BallToFlyTo->object->Position());
  if (!HasReached()) return;
  BallToFlyTo->Explode();
  replacement.Create(UIAndWorldCameraPosExchanger::ConvertUIWorldToWorldCameraPos(object->Position()));
}
