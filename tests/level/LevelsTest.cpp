// Whether the levels of the game can be won by somebody who taps what the goals ask for, and takes their time.
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "engine/View.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/BallManager.h"
#include "level/core/LevelDataHelper.h"

class PatientTapper {
 public:
  PatientTapper(TestWorld& world, int level) : world(world), header(*LevelDataHelper::LoadScriptableLevel(level)) {
    StaticPlayerPref::SetCurrentLevel(level);
    Scenes::Load("LevelCommon").Forget();
    world.Play(6);
    counting = BallManager::Instance->OnBallRemove.Always([this](Ref<BallBase> ball) { Count(*ball); });
  }
  ~PatientTapper() { BallManager::Instance->OnBallRemove.Remove(counting); }

  int MovesToWin() {
    int moves = 0;
    for (; !HasWon() && moves <= header.levelInfo.MoveLimit; ++moves) {
      world.Tap(camera()->ToScreen(BestBall()->object->Position()));
      world.Play(1.5f);
    }
    return moves;
  }

 private:
  static Ref<Camera> camera() { return Scenes::Find("Game camera")->Get<Camera>(); }
  void Count(const BallBase& ball) {
    for (auto& goal : goals)
      if (goal.SubType == ball.SubType) ++goal.CurrentAmount;
  }
  bool HasWon() const {
    return std::ranges::all_of(goals, [](auto& goal) { return goal.CurrentAmount >= goal.MaxAmount; });
  }
  bool IsWanted(const BallBase& ball) const {
    return std::ranges::any_of(
        goals, [&](auto& goal) { return goal.SubType == ball.SubType && goal.CurrentAmount < goal.MaxAmount; });
  }
  Ref<BallBase> BestBall() {  // of the largest group in sight, wanted ones first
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
  Connection counting;
  const ScriptableLevel& header;
  std::vector<MissionEntry> goals = header.levelInfo.MissionEntries.Entries;
};

class Levels : public testing::TestWithParam<int> {};
TEST_P(Levels, CanBeWon) {
  TestWorld world;
  int limit = LevelDataHelper::LoadScriptableLevel(GetParam())->levelInfo.MoveLimit;
  int moves = PatientTapper(world, GetParam()).MovesToWin();
  EXPECT_LE(moves, limit);
  RecordProperty("moves", moves);
}
INSTANTIATE_TEST_SUITE_P(OfTheGame, Levels, testing::Range(1, 11));
