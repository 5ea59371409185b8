/*
 * Chooses the target, starts the flight and decides when it is over.
 */
#include "level/balls/projectiles/FlyToTargetBall.h"

DESCRIBE(FlyToTargetBall, BallToFlyTo, MaxFlightTime, CurrentFlightTime, CheckDistance)

void FlyToTargetBall::StartFlight() {
  BallToFlyTo = FindSuitableBall();
  if (BallToFlyTo) Run(Fly());
  else object->Destroy();
}

bool FlyToTargetBall::IsOnItsWay() {
  // Asked first, so that a late flight doesn't search for and reserve another ball.
  if (CurrentFlightTime > MaxFlightTime) return false;
  if (!BallToFlyTo) BallToFlyTo = FindSuitableBall();  // it has popped
  return BallToFlyTo && Distance(object->Position(), TargetPoint()) > CheckDistance;
}

bool FlyToTargetBall::HasReached() const {
  // Allows for a ball that has moved a little: with a CheckDistance of 0.2, anything nearer than
  // 0.3 counts.
  static constexpr float tolerance = 0.1f;
  return BallToFlyTo && Distance(object->Position(), TargetPoint()) < CheckDistance + tolerance;
}
