// Levels after which something else comes than the next one.
#pragma once
#include <algorithm>
#include <array>

struct SpecialLevels {
  static constexpr std::array RateUsLevels{12, 100, 400};  // after these the player may be asked to rate the game
  static bool IsRateUsLevel(int level) { return std::ranges::find(RateUsLevels, level) != RateUsLevels.end(); }
};
