/*
 * Sends paint to a visible ball of another colour and gives it the sender's colour on arrival.
 * SetData must come before StartFlight, because the search compares each ball with that colour.
 */
#include "level/balls/projectiles/FlyToTargetBallAndChangeType.h"

#include "level/balls/BallManager.h"
#include "level/balls/BallNormal.h"
#include "level/core/Interaction.h"

DESCRIBE(FlyToTargetBallAndChangeType)

void FlyToTargetBallAndChangeType::SetData(std::string mainType, std::string subType) {
  actionData.SetLastInteractedBall(std::move(mainType), std::move(subType));
}

// Any ball of another colour, so that the paint doesn't always begin with the oldest ones.
Ref<BallBase> FlyToTargetBallAndChangeType::FindSuitableBall() {
  auto balls = BallManager::Instance->GetBallByMainTypeAsList("Normal");
  if (balls.empty()) return nullptr;
  // Turns the list so that it begins at a random ball but keeps its order: A B C D with a draw of
  // 2 becomes C D A B. The empty list has returned above, as it has no ball to draw.
  std::ranges::rotate(balls, balls.begin() + Random::Range(0, int(balls.size())));
  for (auto& ball : balls) {
    auto normal = ball->Get<BallNormal>();
    if (!normal || !normal->isVisible || normal->GetHasIncomingColorConvertParticle()) continue;
    if (normal->SubType == actionData.LastInteractedBallSubType) continue;
    normal->SetHasIncomingColorConvertParticle(true);
    return ball;
  }
  return nullptr;
}

Routine FlyToTargetBallAndChangeType::Fly() {
  Interaction game("Game");
  co_await Steer();
  if (HasReached()) {
    BallToFlyTo->ChangeToType(actionData.LastInteractedBallSubType);
    // Lifts the reservation made by the search, so that later paint can choose this ball again.
    BallToFlyTo->Get<BallNormal>()->SetHasIncomingColorConvertParticle(false);
  }
  object->Destroy();
}
