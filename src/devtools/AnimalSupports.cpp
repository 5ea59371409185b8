/*
 * Finds out how much each ball helps to hold up the animals of the running level. Find starts at
 * the animals and goes outward from neighbour to neighbour, storing a share by ball index, which
 * PartOf looks up. The shares are a snapshot, so Find has to run again once balls have moved.
 */
#include "devtools/AnimalSupports.h"

#include "level/balls/BallManager.h"
#include "level/obstacles/water/LevelObjWater.h"

using Balls = std::vector<Ref<BallBase>>;

static Balls Animals() {
  Balls animals;
  for (auto& [index, ball] : BallManager::Instance->BallsByIndex)
    if (ball->MainType == "MissionLineCollect") animals.push_back(ball);
  return animals;
}

static bool Floats(const BallBase& ball) {
  // Being below the surface of any one water of the current field is enough.
  return std::ranges::any_of(LevelObjWater::OfCurrentField(),
                             [&](auto& water) { return ball.object->Position().y < water->object->Position().y; });
}
static bool Holds(const BallBase& ball, const BallBase& other) {  // from below, or in water from above
  static constexpr float lower = 0.3f;                            // metres: what touches it at its side doesn't hold it
  float height = other.object->Position().y - ball.object->Position().y;
  return (Floats(other) ? -height : height) > lower;
}

void AnimalSupports::Find() {
  static constexpr float least = 0.1f, further = 0.6f;
  parts.clear();
  Balls held = Animals();
  // Each round goes one ball further: 1, 0.6, 0.36, 0.216 and about 0.13, then 0.078 is too
  // little. That makes five rounds at most. A ball enters only once, because emplace refuses known
  // indices, so it keeps the share of its shortest way.
  for (float part = 1; part > least && !held.empty(); part *= further) {
    Balls holding;
    for (auto& ball : held)
      for (auto& [index, other] : ball->Neighboors)
        if (other && Holds(*other, *ball) && parts.emplace(index, part).second) holding.push_back(other);
    held = std::move(holding);
  }
}

float AnimalSupports::PartOf(const BallBase& ball) const {
  auto found = parts.find(ball.Index);
  return found == parts.end() ? 0 : found->second;
}
