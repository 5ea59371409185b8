// Whether somebody who taps what the goals ask for, and takes their time, wins each level in a few tries.
#include "LevelPlayer.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"

class Levels : public testing::TestWithParam<int> {};
TEST_P(Levels, CanBeWonInAFewTries) {
  static constexpr int tries = 8;
  bool isWon = false;
  for (int seed = 1; seed <= tries && !isWon; ++seed) isWon = LevelPlayer::Wins(GetParam(), seed);
  EXPECT_TRUE(isWon);
}
INSTANTIATE_TEST_SUITE_P(OfTheGame, Levels, testing::Range(1, 41));

TEST(FirstLevels, FollowEachOtherWinByWin) {
  TestWorld world;
  Scenes::Load("MainMenu").Forget();
  world.Play(5);
  SceneManagement::Instance->StartFirstLevel();
  for (int level = 1; level <= 5; ++level) {
    ASSERT_TRUE(LevelPlayer(world).WinsTheNextLevel()) << level;
    for (int s = 0; s < 20 && StaticPlayerPref::LastOpenedLevel() < level; ++s) world.Play(1);  // the bonus
    EXPECT_EQ(StaticPlayerPref::LastOpenedLevel(), level);
  }
  EXPECT_GT(PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal), 0);
}
