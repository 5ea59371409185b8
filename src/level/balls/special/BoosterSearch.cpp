/*
 * Gathers the special balls that an explosion will reach, so that one can be chosen to go off
 * next. InCircles or AlongPath add to the same list, and Next then picks from it, so they must run
 * first.
 */
#include "level/balls/special/BoosterSearch.h"

#include "level/balls/BallManager.h"

BoosterSearch::BoosterSearch(Vector2 from, Ref<BallBase> exploding, Layers hits, Layers walls)
    : from(from), exploding(exploding), hits(hits), walls(walls) {}

bool BoosterSearch::IsInSight(Vector2 place) const { return Physics::Ray(from, place, walls).empty(); }

void BoosterSearch::Take(const std::vector<Ref<Collider>>& colliders) {
  for (auto& ball : BallManager::GetBoostersFromArray(colliders)) {
    // Circles and squares overlap, so a ball can turn up several times but is kept once. The
    // exploding ball itself is left out.
    if (ball == exploding || std::ranges::count(found, ball) > 0) continue;
    // Sight is measured from the search's origin, even for squares further along a path.
    if (IsInSight(ball->object->Position())) found.push_back(ball);
  }
}

void BoosterSearch::InCircles(const BombBallExplosionAreaProperties& area) {
  for (int step = 0; step < area.AreaGrowthCount; ++step) Take(Physics::Circle(from, area.RadiusAt(step), hits));
}

// In squares, side by side from the start to the end.
void BoosterSearch::AlongPath(Vector2 path, float halfWidth, Vector2 start) {
  float side = 2 * halfWidth, length = path.Length();
  if (side <= 0 || length <= 0) return;
  // One more than fits, so that both ends are covered. A side of 1 and a length of 2.5 give 4
  // squares, at 0, 1, 2 and, cut off by the minimum below, 2.5.
  int squares = int(std::ceil(length / side)) + 1;
  for (int i = 0; i < squares; ++i) {
    float part = std::min(1.0f, side * float(i) / length);
    Take(Physics::Box(from + start + path * part, {side, side}, 0, hits));
  }
}

Ref<BallBase> BoosterSearch::Next() const {
  return BallManager::GetHighestExplosionPriorityBoosterFromList(found, exploding, from);
}
