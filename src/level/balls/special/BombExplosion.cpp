/*
 * Grows a circle step by step and passes what lies in it to Hit, and obstacles to Meet if anything
 * wants to know of them. SendCircle sets one up, with the single special ball it may trigger, and
 * starts it.
 */
#include "level/balls/special/BombExplosion.h"

#include "level/core/Interaction.h"

DESCRIBE(BombExplosion, Area, WaitForFramesBetweenEachAreaGrowth)

Routine BombExplosion::Grow() {
  Interaction game("Game"), explosion("BombExplosion");
  Vector2 center = object->Position();
  for (int step = 0; step < Area.AreaGrowthCount; ++step) {
    // Asks for the whole circle each time, not just the new ring, so a ball that moves inwards is
    // still found and the same one can come up in several steps.
    for (auto& collider : Physics::Circle(center, Area.RadiusAt(step), ExplosionContactFilter)) Hit(collider, center);
    if (!MeetsObstacle.IsEmpty())
      for (auto& obstacle : Physics::Circle(center, Area.RadiusAt(step), Obstacles())) Meet(obstacle, center);
    for (int i = 0; i < WaitForFramesBetweenEachAreaGrowth; ++i) co_await NextFixedStep();
  }
  object->Destroy();
}

void SendCircle(Template explosion, const MainAndSubType& kind, BoosterSearch search,
                const BombBallExplosionAreaProperties& area) {
  // Fills the search before Next chooses from it below.
  search.InCircles(area);
  auto circle = explosion.Create<BombExplosion>(search.From());
  circle->SetOrigin(kind.MainType, kind.SubType, search.Exploding());
  circle->TriggerOnly(search.Next());
  // Has to be set before the start, as Grow reads its steps and radii.
  circle->Area = area;
  circle->StartExplosion();
}
