#include "level/balls/projectiles/FlyToTargetBallAndReplaceBall.h"

DESCRIBE(FlyToTargetBallAndReplaceBall, spawnedBall)

Ref<BallBase> FlyToTargetBallAndReplaceBall::Arrive() {
  if (!HasReached()) return nullptr;
  BallToFlyTo->Explode();
  spawnedBall = replacement.Create(object->Position());
  return replacement.explodeBall ? nullptr : spawnedBall;
}

void FlyToTargetBallAndReplaceBall::ExplodeTarget() {
  if (spawnedBall) replacement.Explode(*spawnedBall);
}
