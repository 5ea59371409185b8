// Whether the levels of the game can be won by somebody who taps what the goals ask for, and takes their time.
#include "app/scenes/SceneManagement.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "engine/View.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/BallManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/goals/MissionsManager.h"

class PatientTapper {
 public:
  explicit PatientTapper(TestWorld& world) : world(world) {}

  // Waits for the level to begin, and plays it to its end.
  GameState Play() {
    for (int seconds = 0; State() != GameState::Play && seconds < 30; ++seconds) world.Play(1);
    world.Play(5);
    while (!IsOver()) {
      world.Tap(camera()->ToScreen(BestBall()->object->Position()));
      for (int i = 0; i < 20 && !IsOver(); ++i) world.Play(0.1f);  // the next level may begin soon
    }
    return State();
  }

 private:
  static Ref<Camera> camera() { return Scenes::Find("Game camera")->Get<Camera>(); }
  static GameState State() {
    auto state = GameStateManager::Instance;
    return state ? state->CurrentGameState : GameState::Blank;
  }
  static bool IsOver() { return State() == GameState::Win || State() == GameState::Lose; }
  static bool IsWanted(const BallBase& ball) {
    return std::ranges::any_of(MissionsManager::Instance->MissionEntries->Entries, [&](auto& goal) {
      return goal.CheckTypeSimilarity(ball.MainType, ball.SubType) && !goal.IsMissionCompleted();
    });
  }
  static Ref<BallBase> BestBall() {  // of the largest group in sight, wanted ones first
    Ref<BallBase> best;
    std::size_t most = 0;
    auto& balls = *BallManager::Instance;
    for (auto& [index, ball] : balls.BallsByIndex) {
      if (ball->isChecked || std::abs(ball->object->Position().y - camera()->object->Position().y) > 6.5f) continue;
      auto size = balls.GetAllSimilarBallsWithSameSubType(ball).size();
      if (size >= 2 && IsWanted(*ball)) size += 1000;
      if (size > most) most = size, best = ball;
    }
    balls.TurnBallsIsCheckedTrueToFalse();
    return best;
  }

  TestWorld& world;
};

class Levels : public testing::TestWithParam<int> {};
TEST_P(Levels, CanBeWon) {
  TestWorld world;
  StaticPlayerPref::SetCurrentLevel(GetParam());
  Scenes::Load("LevelCommon").Forget();
  EXPECT_EQ(PatientTapper(world).Play(), GameState::Win);
  RecordProperty("movesLeft", GameRelevantDatas::Instance->MoveAmount);
}
INSTANTIATE_TEST_SUITE_P(OfTheGame, Levels, testing::Range(1, 11));

TEST(FirstLevels, FollowEachOtherWinByWin) {
  TestWorld world;
  Scenes::Load("MainMenu").Forget();
  world.Play(5);
  SceneManagement::Instance->StartFirstLevel();
  for (int level = 1; level <= 5; ++level) {
    ASSERT_EQ(PatientTapper(world).Play(), GameState::Win);
    EXPECT_EQ(StaticPlayerPref::LastOpenedLevel(), level);
    for (int seconds = 0; GameStateManager::Instance->CurrentGameState == GameState::Win && seconds < 10; ++seconds)
      world.Play(1);
  }
  EXPECT_GT(PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal), 0);
}
