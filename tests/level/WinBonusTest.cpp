#include "OpenLevel.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/core/ScoreManager.h"
#include "level/core/TickBase.h"

struct WinBonus : OpenLevel {
  // What the bonus brings for so many moves.
  int Score(const char* balls, int moves, bool isSkipped) {
    Open(balls);
    auto play = GameRelevantDatas::Instance;
    play->SetMoveAmount(moves);
    play->TapToSkipActivated = isSkipped;
    int before = ScoreManager::Instance->GameScore();
    auto step = world.Load(R"({ "TickIncrementScoreAndPlayVFXAndSFX": {} })")->Get<ITick>();
    play->Run(step->Tick());
    world.Play(4);
    return ScoreManager::Instance->GameScore() - before;
  }
};

TEST_F(WinBonus, CountsMovesAndBalls) {
  int move = EditorClassInitializer::Instance->Scores().remainingMove;
  int ball = EditorClassInitializer::Instance->Scores().singleScore;
  EXPECT_EQ(Score("Red 0 0, Blue 2 0", 5, false), 5 * move) << "moves without a ball to fly to count all the same";
  EXPECT_EQ(Score("Red 0 0, Blue 1 0, Red 2 0, Blue 3 0", 1, false), move + 3 * ball);
  EXPECT_EQ(Score("", 3, false), 3 * move);
  EXPECT_EQ(Score("Red 0 0", 0, false), 0);
  EXPECT_GT(Score("Red 0 0, Blue 2 0", 5, true), 5 * move) << "skipped, with what the special balls would have brought";
}
