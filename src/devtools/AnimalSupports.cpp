#include "devtools/AnimalSupports.h"

#include "level/balls/BallManager.h"

using Balls = std::vector<Ref<BallBase>>;

static Balls Animals() {
  Balls animals;
  for (auto& [index, ball] : BallManager::Instance->BallsByIndex)
    if (ball->MainType == "MissionLineCollect") animals.push_back(ball);
  return animals;
}

static bool IsUnder(const BallBase& ball, const BallBase& other) {
  static constexpr float lower = 0.3f;  // metres: what touches it at its side doesn't hold it
  return ball.object->Position().y < other.object->Position().y - lower;
}

void AnimalSupports::Find() {
  static constexpr float least = 0.1f, further = 0.6f;
  parts.clear();
  Balls held = Animals();
  for (float part = 1; part > least && !held.empty(); part *= further) {
    Balls holding;
    for (auto& ball : held)
      for (auto& [index, other] : ball->Neighboors)
        if (other && IsUnder(*other, *ball) && parts.emplace(index, part).second) holding.push_back(other);
    held = std::move(holding);
  }
}

float AnimalSupports::PartOf(const BallBase& ball) const {
  auto found = parts.find(ball.Index);
  return found == parts.end() ? 0 : found->second;
}
