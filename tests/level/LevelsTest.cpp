// Whether the levels of the game can be won by somebody who taps what the goals ask for, and takes their time.
#include "app/scenes/SceneManagement.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "engine/View.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/balls/SpecialBall.h"
#include "level/core/BallManager.h"
#include "level/core/GameStateManager.h"
#include "level/goals/MissionsManager.h"

class PatientTapper {
 public:
  explicit PatientTapper(TestWorld& world) : world(world) {}

  bool WinsTheNextLevel() {
    for (int seconds = 0; State() != GameState::Play && seconds < 30; ++seconds) world.Play(1);
    world.Play(5);
    int misses = 0;
    while (State() == GameState::Play && misses < 5) {  // all may be on their way to the next field
      auto ball = BestBall();
      if (ball) world.Tap(Camera()->ToScreen(ball->object->Position()));
      else ++misses;
      for (int i = 0; i < 20 && State() == GameState::Play; ++i) world.Play(0.1f);
    }
    return State() == GameState::Win;
  }

 private:
  static GameState State() {
    auto state = GameStateManager::Instance;
    return state ? state->CurrentGameState : GameState::Blank;
  }
  static Ref<::Camera> Camera() { return Scenes::Find("Game camera")->Get<::Camera>(); }

  static bool IsWanted(const BallBase& ball) {
    return std::ranges::any_of(MissionsManager::Instance->MissionEntries->Entries, [&](auto& goal) {
      return goal.CanIncreaseMissionCurrentAmount(ball.MainType, ball.SubType);
    });
  }
  // What a group is good for: wanted balls in it and beside it, and otherwise its size.
  static int Worth(const std::vector<Ref<BallBase>>& group) {
    int worth = int(group.size());
    for (auto& ball : group) {
      if (IsWanted(*ball)) worth += 100;
      for (auto& [index, other] : ball->Neighboors)
        if (other && other->MainType != "Normal" && IsWanted(*other)) worth += 100;
    }
    return worth;
  }
  static Ref<BallBase> BestBall() {
    static constexpr int worthOfSpecialBalls = 250;
    Ref<BallBase> best;
    int most = 0;
    float middle = Camera()->object->Position().y;
    auto& balls = *BallManager::Instance;
    for (auto& [index, ball] : balls.BallsByIndex) {
      bool isInSight = std::abs(ball->object->Position().y - middle) < 6.5f;
      if (ball->isChecked || !isInSight) continue;
      int worth = ball->Get<SpecialBall>() ? worthOfSpecialBalls : 0;
      if (ball->MainType == "Normal") {
        auto group = balls.GetAllSimilarBallsWithSameSubType(ball);
        worth = group.size() < 2 ? 0 : Worth(group);
      }
      if (worth > most) most = worth, best = ball;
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
  EXPECT_TRUE(PatientTapper(world).WinsTheNextLevel());
}
INSTANTIATE_TEST_SUITE_P(OfTheGame, Levels, testing::Range(1, 11));
INSTANTIATE_TEST_SUITE_P(WithDiscoBalls, Levels, testing::Range(19, 22));

TEST(FirstLevels, FollowEachOtherWinByWin) {
  TestWorld world;
  Scenes::Load("MainMenu").Forget();
  world.Play(5);
  SceneManagement::Instance->StartFirstLevel();
  for (int level = 1; level <= 5; ++level) {
    ASSERT_TRUE(PatientTapper(world).WinsTheNextLevel()) << level;
    EXPECT_EQ(StaticPlayerPref::LastOpenedLevel(), level);
  }
  EXPECT_GT(PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal), 0);
}
