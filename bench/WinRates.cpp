// How often a level is won: its line in content/level/levels/WinRates.md.
#include <cstdio>
#include <cstdlib>

#include "level/PlayLevel.h"

using Taps = LevelPlayer::Taps;

static int games = 20;

struct Results {
  int won = 0, stars = 0, moves = 0;
  float seconds = 0;
};
static Results Play(int level, Taps taps) {
  Results results;
  for (int seed = 1; seed <= games; ++seed) {
    auto played = PlayLevel(level, seed, taps);
    results.won += played.isWon;
    if (played.isWon) results.stars += played.stars;
    results.moves += played.moves;
    results.seconds += played.seconds;
    if (!played.isOver) std::fprintf(stderr, "level %d doesn't end with seed %d\n", level, seed);
  }
  return results;
}
static int PercentWon(const Results& results) { return 100 * results.won / games; }

int main(int count, char** words) {
  int level = count > 1 ? std::atoi(words[1]) : 0;
  if (count > 2) games = std::atoi(words[2]);
  if (level < 1 || games < 1) {
    std::fprintf(stderr, "usage: tumbix-win-rates LEVEL [GAMES]\n");
    return 1;
  }
  auto careful = Play(level, Taps::WhatGoalsNeed);
  std::printf("%d | %d | %d | %d | %.1f | %.0f | %.0f\n", level, PercentWon(careful),
              PercentWon(Play(level, Taps::LargestGroup)), PercentWon(Play(level, Taps::Anything)),
              float(careful.stars) / float(std::max(1, careful.won)),
              float(careful.moves) / float(std::max(1, careful.won)), careful.seconds / games);
}
