/*
 * Reserves a visible ball of the sender's colour and pops it, on arrival or when the sender says
 * so. SetData has to come before StartFlight, since the search uses its colour.
 */
#include "level/balls/projectiles/FlyToTargetBallAndExplodeBall.h"

#include "level/balls/BallManager.h"
#include "level/balls/BallNormal.h"

DESCRIBE(FlyToTargetBallAndExplodeBall)

void FlyToTargetBallAndExplodeBall::SetData(std::string mainType, std::string subType) {
  actionData.SetLastInteractedBall(std::move(mainType), std::move(subType));
}

Ref<BallBase> FlyToTargetBallAndExplodeBall::FindSuitableBall() {
  for (auto& ball : BallManager::Instance->GetBallsByMainAndSubType("Normal", actionData.LastInteractedBallSubType)) {
    auto normal = ball->Get<BallNormal>();
    // This mark is separate from the one for paint, so a ball that paint is flying to can still be
    // chosen.
    if (!normal || !normal->isVisible || normal->GetHasIncomingDiscoParticle()) continue;
    normal->SetHasIncomingDiscoParticle(true);
    return ball;
  }
  return nullptr;
}

Ref<BallBase> FlyToTargetBallAndExplodeBall::Arrive() {
  if (!PopsOnArrival) return BallToFlyTo;
  TryExplodeTargetBall();
  // With no ball to wait on, the loop that follows it in Fly ends at once.
  return nullptr;
}

void FlyToTargetBallAndExplodeBall::ExplodeTarget() {
  // Asked again at the moment of popping: without a ball, or too far from it, nothing is popped.
  if (HasReached()) BallToFlyTo->ExplodeWithPermission(actionData);
}
