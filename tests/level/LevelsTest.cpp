// Whether somebody who taps what the goals ask for, and takes their time, wins each level in a few tries.
#include "PlayLevel.h"

class Levels : public testing::TestWithParam<int> {};
TEST_P(Levels, CanBeWonInAFewTries) {
  static constexpr int tries = 8;
  bool isWon = false;
  for (int seed = 1; seed <= tries && !isWon; ++seed) isWon = PlayLevel(GetParam(), seed).isWon;
  EXPECT_TRUE(isWon);
}
INSTANTIATE_TEST_SUITE_P(OfTheGame, Levels, testing::Range(1, 71));
