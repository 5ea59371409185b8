// How often a level or mini game is won: its line in content/level/levels/WinRates.md.
#include <cstdio>
#include <cstdlib>

#include "level/PlayLevel.h"

using Taps = LevelPlayer::Taps;
using Game = PlayedLevel (*)(int level, int seed, Taps taps);

// Plays a level or mini game with seeds from 1 up, once for each of three ways to tap, and prints
// one line of a table. The wins of all three ways are shown, but stars, moves and seconds come
// from the careful way alone.
static int games = 20;

struct Results {
  int won = 0, stars = 0, moves = 0;
  float seconds = 0;
};
static Results Play(Game game, int level, Taps taps) {
  Results results;
  for (int seed = 1; seed <= games; ++seed) {
    auto played = game(level, seed, taps);
    results.won += played.isWon;
    // Stars count for won games only, moves and seconds for lost ones too.
    if (played.isWon) results.stars += played.stars;
    results.moves += played.moves;
    results.seconds += played.seconds;
    // Goes to stderr, so that the table's line on stdout stays whole.
    if (!played.isOver) std::fprintf(stderr, "level %d doesn't end with seed %d\n", level, seed);
  }
  return results;
}
// Rounded down: 2 of 3 games are 66.
static int PercentWon(const Results& results) { return 100 * results.won / games; }

int main(int count, char** words) {
  std::string_view word = count > 1 ? words[1] : "";
  static constexpr std::string_view before = "before";
  bool isMiniGame = word.starts_with(before);
  // "before12" is read from its seventh letter on and gives 12. What isn't a number gives 0, which
  // the check below turns away.
  int level = std::atoi(word.data() + (isMiniGame ? before.size() : 0));
  if (count > 2) games = std::atoi(words[2]);
  if (level < 1 || games < 1) {
    std::fprintf(stderr, "usage: tumbix-win-rates LEVEL [GAMES]\n       tumbix-win-rates beforeLEVEL [GAMES]\n");
    return 1;
  }
  Game game = isMiniGame ? PlayMiniGame : PlayLevel;
  auto careful = Play(game, level, Taps::WhatGoalsNeed);
  std::printf("%d | %d | %d | %d | ", level, PercentWon(careful), PercentWon(Play(game, level, Taps::LargestGroup)),
              PercentWon(Play(game, level, Taps::Anything)));
  // Both are divided by the wins, with 1 in place of none. Moves of lost games are in it: 500
  // moves with 10 wins show as 50.
  if (!isMiniGame)
    std::printf("%.1f | %.0f | ", float(careful.stars) / float(std::max(1, careful.won)),
                float(careful.moves) / float(std::max(1, careful.won)));
  std::printf("%.0f\n", careful.seconds / float(games));
}
