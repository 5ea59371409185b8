/*
 * Decides what happens to whatever a spreading explosion touches. Balls go through Hit, which
 * explodes them, and other colliders through Meet, which only raises an event; both cast a ray
 * from the explosion to look for walls. SetOrigin and TriggerOnly have to come before the first
 * Hit, since they fill the list and the choice that Hit checks.
 */
#include "level/balls/special/SpreadingExplosion.h"

#include "level/balls/BallManager.h"

DESCRIBE(SpreadingExplosion, ExplosionContactFilter, TerminationContactFilter)

void SpreadingExplosion::SetOrigin(std::string mainType, std::string subType, Ref<BallBase> originatedFromBall) {
  actionData.SetLastInteractedBall(std::move(mainType), std::move(subType));
  // In the list the origin looks like a ball already met, so Hit skips it.
  if (originatedFromBall) BallsIndexesGotAffected->push_back(originatedFromBall->Index);
}

void SpreadingExplosion::TriggerOnly(Ref<BallBase> booster) {
  boosterInPathToTrigger = booster;
  // Kept apart from the reference: if the chosen booster goes first, the other boosters are still
  // passed over.
  shouldTriggerOnlyOneBooster = bool(booster);
}

bool SpreadingExplosion::IsHidden(const BallBase& ball, Vector2 from) const {
  // A ball on a chain counts as reachable even behind a wall.
  return !ball.IsConnectedToAnyChain() &&
         !Physics::Ray(from, ball.object->Position(), TerminationContactFilter).empty();
}

void SpreadingExplosion::Meet(Ref<Collider> obstacle, Vector2 from) const {
  // The ray may also strike the obstacle itself, which is no wall in front of it.
  auto isBetween = [&](const ::Hit& wall) { return !(wall.collider == obstacle); };
  if (std::ranges::none_of(Physics::Ray(from, obstacle->ClosestPoint(from), TerminationContactFilter), isBetween))
    MeetsObstacle.Raise(obstacle, from);
}

void SpreadingExplosion::Hit(Ref<Collider> collider, Vector2 from) {
  auto ball = BallOf(collider);
  auto& met = *BallsIndexesGotAffected;
  if (!ball || std::ranges::count(met, ball->Index) > 0) return;
  if (!Reaches(*ball) || ball->isDestroyed || IsHidden(*ball, from)) return;
  // Balls that failed the checks above aren't noted, so a later hit from another point can still
  // reach them.
  met.push_back(ball->Index);  // a booster that is passed over now stays so
  bool isPassedOver =
      shouldTriggerOnlyOneBooster && BallManager::IsBoosterBall(ball) && !(ball == boosterInPathToTrigger);
  if (!isPassedOver) ball->ExplodeWithPermission(actionData);
}
