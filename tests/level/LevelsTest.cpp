// Whether somebody who taps what the goals ask for, and takes their time, wins each level in a few tries.
#include "LastLevel.h"
#include "PlayLevel.h"
#include "foundation/remote/VersionedData.h"

// Runs while the tests are being listed, before the first of them has a world, so it has to manage
// without one.
static std::vector<int> LevelsWithAGameBefore() {
  auto games = VersionedData<MiniGameDataList>::LoadFromResources("MiniGameData");
  std::vector<int> levels;
  for (auto& game : games->data.miniGame) levels.push_back(game.MiniGameLevelNumber);
  return levels;
}

// Takes the way of playing as a function, so levels and the games between them share it. Seeds 1
// to 8 are tried in turn and the first win ends the search, so only a failure costs all eight
// tries.
static bool IsWonInAFewTries(PlayedLevel (*play)(int level, int seed, LevelPlayer::Taps taps), int level) {
  static constexpr int tries = 8;
  for (int seed = 1; seed <= tries; ++seed)
    if (play(level, seed, LevelPlayer::Taps::WhatGoalsNeed).isWon) return true;
  return false;
}

class Levels : public testing::TestWithParam<int> {};
TEST_P(Levels, CanBeWonInAFewTries) { EXPECT_TRUE(IsWonInAFewTries(PlayLevel, GetParam())); }
// Range leaves out its end, hence the + 1 for the last level.
INSTANTIATE_TEST_SUITE_P(OfTheGame, Levels, testing::Range(1, LastLevel() + 1));

class GamesBetweenLevels : public testing::TestWithParam<int> {};
TEST_P(GamesBetweenLevels, CanBeWonInAFewTries) { EXPECT_TRUE(IsWonInAFewTries(PlayMiniGame, GetParam())); }
INSTANTIATE_TEST_SUITE_P(OfTheGame, GamesBetweenLevels, testing::ValuesIn(LevelsWithAGameBefore()));
