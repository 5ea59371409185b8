// The levels after which the player may be asked to rate the game.
#pragma once
#include <algorithm>
#include <array>

struct SpecialLevels {
  static constexpr std::array RateUsLevels{12, 100, 400};
  static bool IsRateUsLevel(int level) { return std::ranges::find(RateUsLevels, level) != RateUsLevels.end(); }
};
