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
#include "level/goals/BallMissionColorCollect.h"
#include "level/goals/IBallContainer.h"
#include "level/goals/MissionsManager.h"

class PatientTapper {
 public:
  explicit PatientTapper(TestWorld& world) : world(world) {}

  bool WinsTheNextLevel() {
    for (int seconds = 0; State() != GameState::Play && seconds < 30; ++seconds) world.Play(1);
    world.Play(5);
    for (int taps = 0; taps < 60 && State() == GameState::Play; ++taps) {
      // Without a ball to tap, all are on their way to the next field.
      if (auto ball = BestBall()) world.Tap(Camera()->ToScreen(ball->object->Position()));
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
  static bool Ripens(const BallBase& ball, const BallBase& other) {
    auto plant = other.Get<BallMissionColorCollect>();
    return !plant || plant->MissionColorCollectData.SubTypeGetAffectedFrom == ball.SubType;
  }
  static bool IsWorthIt(const BallBase& ball, const BallBase& other) {
    return other.Get<IBallContainer>() || (IsWanted(other) && Ripens(ball, other));
  }
  // What a group is good for: wanted balls in it and beside it, and otherwise its size.
  static int Worth(const std::vector<Ref<BallBase>>& group) {
    int worth = int(group.size());
    for (auto& ball : group) {
      if (IsWanted(*ball)) worth += 100;
      for (auto& [index, other] : ball->Neighboors)
        if (other && other->MainType != "Normal" && IsWorthIt(*ball, *other)) worth += 100;
    }
    return worth;
  }
  static int WorthOfSpecial(const BallBase& ball) {  // disco balls pop all of their colour
    static constexpr int least = 50;
    return std::max(least, Worth(BallManager::Instance->GetBallsByMainAndSubType("Normal", ball.SubType)));
  }
  static Ref<BallBase> BestBall() {
    Ref<BallBase> best;
    int most = 0;
    float middle = Camera()->object->Position().y;
    auto& balls = *BallManager::Instance;
    for (auto& [index, ball] : balls.BallsByIndex) {
      bool isInSight = std::abs(ball->object->Position().y - middle) < 6.5f;
      if (ball->isChecked || !isInSight) continue;
      int worth = ball->Get<SpecialBall>() ? WorthOfSpecial(*ball) : 0;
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
INSTANTIATE_TEST_SUITE_P(OfTheGame, Levels, testing::Range(1, 26));

TEST(FirstLevels, FollowEachOtherWinByWin) {
  TestWorld world;
  Scenes::Load("MainMenu").Forget();
  world.Play(5);
  SceneManagement::Instance->StartFirstLevel();
  for (int level = 1; level <= 5; ++level) {
    ASSERT_TRUE(PatientTapper(world).WinsTheNextLevel()) << level;
    for (int s = 0; s < 20 && StaticPlayerPref::LastOpenedLevel() < level; ++s) world.Play(1);  // the bonus
    EXPECT_EQ(StaticPlayerPref::LastOpenedLevel(), level);
  }
  EXPECT_GT(PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal), 0);
}
