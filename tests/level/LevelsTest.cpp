// Whether the levels of the game can be won by somebody who taps what the goals ask for, and takes their time.
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "engine/View.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/BallManager.h"
#include "level/core/GameStateManager.h"
#include "level/goals/IBallContainer.h"
#include "level/goals/MissionsManager.h"

class PatientTapper {
 public:
  explicit PatientTapper(int level) {
    StaticPlayerPref::SetCurrentLevel(level);
    Scenes::Load("LevelCommon").Forget();
    world.Play(10);
  }

  bool Wins() {
    int misses = 0;
    while (State() == GameState::Play && misses < 5) {  // all may be on their way to the next field
      auto ball = BestBall();
      if (ball) world.Tap(Camera()->ToScreen(ball->object->Position()));
      else ++misses;
      world.Play(2);
    }
    return State() == GameState::Win;
  }

 private:
  static GameState State() { return GameStateManager::Instance->CurrentGameState; }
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
        if (other && other->MainType != "Normal" && (IsWanted(*other) || other->Get<IBallContainer>())) worth += 100;
    }
    return worth;
  }
  static Ref<BallBase> BestBall() {
    Ref<BallBase> best;
    int most = 0;
    float middle = Camera()->object->Position().y;
    auto& balls = *BallManager::Instance;
    for (auto& [index, ball] : balls.BallsByIndex) {
      bool isInSight = std::abs(ball->object->Position().y - middle) < 6.5f;
      if (ball->isChecked || !isInSight) continue;
      int worth = BallManager::IsBoosterBall(ball) ? 50 : 0;
      if (ball->MainType == "Normal") {
        auto group = balls.GetAllSimilarBallsWithSameSubType(ball);
        worth = group.size() < 2 ? 0 : Worth(group);
      }
      if (worth > most) most = worth, best = ball;
    }
    balls.TurnBallsIsCheckedTrueToFalse();
    return best;
  }

  TestWorld world;
};

class Levels : public testing::TestWithParam<int> {};
TEST_P(Levels, CanBeWon) { EXPECT_TRUE(PatientTapper(GetParam()).Wins()); }
INSTANTIATE_TEST_SUITE_P(OfTheGame, Levels, testing::Range(1, 19));
