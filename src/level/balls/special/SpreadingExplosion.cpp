#include "level/balls/special/SpreadingExplosion.h"

#include "level/balls/BallManager.h"

DESCRIBE(SpreadingExplosion, ExplosionContactFilter, TerminationContactFilter)

void SpreadingExplosion::SetOrigin(std::string mainType, std::string subType, Ref<BallBase> originatedFromBall) {
  actionData.SetLastInteractedBall(std::move(mainType), std::move(subType));
  if (originatedFromBall) BallsIndexesGotAffected->push_back(originatedFromBall->Index);
}

void SpreadingExplosion::TriggerOnly(Ref<BallBase> booster) {
  boosterInPathToTrigger = booster;
  shouldTriggerOnlyOneBooster = bool(booster);
}

bool SpreadingExplosion::IsHidden(const BallBase& ball, Vector2 from) const {
  return !ball.IsConnectedToAnyChain() &&
         !Physics::Ray(from, ball.object->Position(), TerminationContactFilter).empty();
}

void SpreadingExplosion::Hit(Ref<Collider> collider, Vector2 from) {
  auto ball = BallOf(collider);
  auto& met = *BallsIndexesGotAffected;
  if (!ball || std::ranges::count(met, ball->Index) > 0) return;
  if (!ball->isVisible || ball->isDestroyed || IsHidden(*ball, from)) return;
  met.push_back(ball->Index);  // a booster that is passed over now stays so
  bool isPassedOver =
      shouldTriggerOnlyOneBooster && BallManager::IsBoosterBall(ball) && !(ball == boosterInPathToTrigger);
  if (!isPassedOver) ball->ExplodeWithPermission(actionData);
}
