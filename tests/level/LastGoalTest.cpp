// Whoever meets the last goal by the last move has won, in each level and whatever the goal is.
#include "PlayLevel.h"
#include "level/goals/MissionsManager.h"

class LastGoal : public testing::TestWithParam<int> {};
TEST_P(LastGoal, IsMetByTheLastMoveWithoutALoss) {
  TestWorld world;
  Random::Seed(1);
  StaticPlayerPref::SetCurrentLevel(GetParam());
  Scenes::Load("LevelCommon").Forget();
  LevelPlayer player;
  Newcomer newcomer;
  // Gives the scene up to 100 rounds of 0.2 seconds, so 20 seconds of play, to begin. The manager
  // may still be missing while it loads, so Instance is asked before HasBegun.
  for (int i = 0; i < 100 && !(GameStateManager::Instance && GameStateManager::Instance->HasBegun); ++i) {
    world.Play(0.2f);
    newcomer.DoNextThing();
  }
  world.Play(4);
  auto state = GameStateManager::Instance;
  bool wasLost = false;
  // The final state alone can't show a loss that a win has replaced, so the listener has to be
  // there before the last tap.
  state->OnGameStateChange.Add(state.Get(), [&](GameState now) { wasLost |= now == GameState::Lose; });
  // Fills the goals and then takes one piece back from the first, so that a single piece is
  // missing when the single move is played.
  for (auto& goal : MissionsManager::Instance->MissionEntries->Entries) goal.CurrentAmount = goal.MaxAmount;
  --MissionsManager::Instance->MissionEntries->Entries[0].CurrentAmount;
  GameRelevantDatas::Instance->SetMoveAmount(1);
  player.Tap();
  world.Play(5);
  EXPECT_TRUE(GameStateManager::IsWon());
  EXPECT_FALSE(wasLost);
}
INSTANTIATE_TEST_SUITE_P(Levels, LastGoal, testing::Values(1, 4, 7, 11, 15, 20, 31, 33, 36, 38));
