// Whether the levels of the game can be won by somebody who taps what the goals ask for, and takes their time.
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "engine/View.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/BallManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/goals/MissionsManager.h"

class PatientTapper {
 public:
  PatientTapper(TestWorld& world, int level) : world(world) {
    StaticPlayerPref::SetCurrentLevel(level);
    Scenes::Load("LevelCommon").Forget();
    while (State() != GameState::Play) world.Play(1);
    world.Play(5);
  }

  GameState PlayToTheEnd() {
    while (State() != GameState::Win && State() != GameState::Lose) {
      world.Tap(camera()->ToScreen(BestBall()->object->Position()));
      world.Play(2);
    }
    return State();
  }

 private:
  static Ref<Camera> camera() { return Scenes::Find("Game camera")->Get<Camera>(); }
  static GameState State() {
    auto state = GameStateManager::Instance;
    return state ? state->CurrentGameState : GameState::Blank;
  }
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
  EXPECT_EQ(PatientTapper(world, GetParam()).PlayToTheEnd(), GameState::Win);
  RecordProperty("movesLeft", GameRelevantDatas::Instance->MoveAmount);
}
INSTANTIATE_TEST_SUITE_P(OfTheGame, Levels, testing::Range(1, 11));
