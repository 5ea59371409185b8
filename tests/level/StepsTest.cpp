/*
 * Runs the level's loop with steps that write to the log, and reads their order from there. The
 * fixture defines a template whose groups stand for the phases of a level, lets GameLooperManager
 * build its Default loop from it, and then starts the tap or the lose phase. News() hands out what
 * was logged since its last call, so each call also clears the ground for the next check. The last
 * test leaves the steps aside and looks at how running effects are counted.
 */
#include "engine/Test.h"
#include "level/core/GameLooperManager.h"
#include "level/core/GameStateManager.h"
#include "level/core/Interaction.h"
#include "level/core/InteractionManager.h"

// Says when it begins and ends.
class NotedStep : public TickBase {
 public:
  int Frames = 0;
  // Waits decides whether the next step is held back until this one ends. Fails throws after the
  // frames have passed, so such a step begins but never logs its end.
  bool Waits = true, Fails = false;

 private:
  bool willWait() const override { return Waits; }
  Routine Tick() override {
    Log::Info("{0} begins", object->Name);
    // With Frames at 0 nothing is awaited, and the step begins and ends within the call that
    // starts it.
    for (int i = 0; i < Frames; ++i) co_await NextFrame();
    if (Fails) throw std::runtime_error("it is broken");
    Log::Info("{0} ends", object->Name);
  }
};
DESCRIBE(NotedStep, Frames, Waits, Fails)

struct LevelSteps : testing::Test {
  TestWorld world;
  Ref<GameLooperManager> steps;
  LevelSteps() {
    world.Define("test/Steps", R"({
      "GameLoopBuilder": { "InternalLoopsParent": "Tap", "InternalFTAsParent": "None", "InternalWinActionsParent": "None",
                           "InternalLoseActionsParent": "Lose" },
      "children": [
        { "name": "Tap", "children": [
          { "name": "A", "NotedStep": { "Frames": 2, "Waits": false } },
          { "name": "B", "NotedStep": { "Frames": 1 } },
          { "name": "C", "NotedStep": { "Fails": true } },
          { "name": "D", "NotedStep": {} }
        ] },
        { "name": "None" },
        { "name": "Lose", "children": [{ "name": "Lost", "NotedStep": {} }] }
      ] })");
    steps = world.Load<GameLooperManager>(R"({
      "GameStateManager": {}, "InteractionManager": {},
      "GameLooperManager": { "GameLoopTemplates": { "Default": "test/Steps" } } })");
    world.Frames();
    steps->ForceNewGivenLoopInitialization(GameLoopType::Default);
  }
};

TEST_F(LevelSteps, RunInOrderAndSurviveABrokenOne) {
  steps->LooperData.BallsToBeExplodedCount = 3;
  steps->StartMainGameLoop();
  EXPECT_EQ(world.News(), "A begins\nB begins\n") << "nobody waits for A";
  world.Frames(3);
  auto news = world.News();
  std::size_t at = 0;
  // Each search starts where the last one matched, which checks the order too. The end of A is
  // left out because A runs beside the others.
  for (auto* next : {"B ends", "C begins", "it is broken", "D begins", "D ends"})
    ASSERT_NE(at = news.find(next, at), news.npos) << next << " doesn't follow in " << news;
  EXPECT_EQ(steps->LooperData.BallsToBeExplodedCount, 0) << "the next tap counts";
  EXPECT_EQ(steps->LastUsedLooperData.BallsToBeExplodedCount, 3);
}

TEST_F(LevelSteps, LoseOnceUntilPlayGoesOn) {
  steps->StartLoseActions();
  steps->StartLoseActions();
  EXPECT_EQ(world.News(), "Lost begins\nLost ends\n");
  GameStateManager::Instance->SetGameState(GameState::Resume);
  steps->SetIsManagerActive(false);
  // A start that is refused while the manager is off doesn't use up the one allowed: the next one,
  // with the manager on, still runs.
  steps->StartLoseActions();
  EXPECT_EQ(world.News(), "");
  steps->SetIsManagerActive(true);
  steps->StartLoseActions();
  EXPECT_EQ(world.News(), "Lost begins\nLost ends\n");
}

TEST_F(LevelSteps, WaitForEffectsButNotForEver) {
  auto isRunning = [] { return InteractionManager::IsAnyInteractionRunning("Game"); };
  { Interaction effect("Game"); }
  EXPECT_FALSE(isRunning());
  InteractionManager::IncreaseInteractionCheck("Game", steps);
  EXPECT_FALSE(InteractionManager::IncreaseInteractionCheck("Game", steps));
  EXPECT_NE(world.News().find("already contains ID"), std::string::npos);
  // 9.9 and 0.2 make 10.1 seconds, so an effect that never reports its end is given up after about
  // ten.
  world.Play(9.9f);
  EXPECT_TRUE(isRunning());
  world.Play(0.2f);
  EXPECT_FALSE(isRunning());
  auto news = world.News();
  EXPECT_EQ(std::ranges::count(news, '\n'), 1) << news;
  // The entry was removed when its time ran out, so there is nothing left to take back.
  EXPECT_FALSE(InteractionManager::DecreaseInteractionCheck("Game", steps));
}
