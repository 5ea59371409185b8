// How often a level is won: its line in content/level/levels/WinRates.md.
#include <cstdio>
#include <cstdlib>

#include "level/LevelPlayer.h"

using Taps = LevelPlayer::Taps;

static constexpr int games = 10;

static int PercentWon(int level, Taps taps) {
  int won = 0;
  for (int seed = 1; seed <= games; ++seed) won += LevelPlayer::Wins(level, seed, taps);
  return 100 * won / games;
}

int main(int count, char** words) {
  int level = count == 2 ? std::atoi(words[1]) : 0;
  if (level < 1) {
    std::fprintf(stderr, "usage: tumbix-win-rates LEVEL\n");
    return 1;
  }
  std::printf("%d | %d | %d | %d\n", level, PercentWon(level, Taps::WhatGoalsNeed),
              PercentWon(level, Taps::LargestGroup), PercentWon(level, Taps::Anything));
}
