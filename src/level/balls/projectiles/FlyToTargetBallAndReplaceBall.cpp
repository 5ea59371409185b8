/*
 * Pops the ball it reaches and creates the replacement at its own position. A ball that isn't to
 * go off at once is held until the light sets it off or is destroyed.
 */
#include "level/balls/projectiles/FlyToTargetBallAndReplaceBall.h"

DESCRIBE(FlyToTargetBallAndReplaceBall, spawnedBall)

Ref<BallBase> FlyToTargetBallAndReplaceBall::Arrive() {
  if (!HasReached()) return nullptr;
  BallToFlyTo->Explode();
  spawnedBall = replacement.Create(object->Position());
  if (replacement.explodeBall || !spawnedBall) return nullptr;
  spawnedBall->Hold(BallHold::Explosion);  // in its light, where all have seen it land
  return spawnedBall;
}

void FlyToTargetBallAndReplaceBall::ExplodeTarget() {
  if (spawnedBall) replacement.Explode(*spawnedBall);
}
void FlyToTargetBallAndReplaceBall::OnDestroyed() {
  // Ends the hold taken in Arrive, so that the ball doesn't stay held once its light has gone.
  if (spawnedBall && !spawnedBall->isDestroyed) spawnedBall->LetGo(BallHold::Explosion);
}

Ref<FlyToTargetBallAndReplaceBall> SendReplacingLight(Template light, Vector2 from, BallReplacement replacement) {
  auto flight = light.Create<FlyToTargetBallAndReplaceBall>(from);
  // Must come before the start, which chooses the target from this data right away.
  flight->SetData(std::move(replacement));
  flight->StartFlight();
  return flight;
}
