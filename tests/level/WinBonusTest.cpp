/*
 * Runs the bonus that follows a won level and compares the score with what the leftover moves and
 * balls are worth. Score opens a level, sets the moves, runs the tick to its end and reads the
 * score, while Counted works out the expected sum from the same prices the game uses. The last
 * test taps in the middle of the bonus instead of before it.
 */
#include "OpenLevel.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/core/ScoreManager.h"
#include "level/core/TickBase.h"

struct LeftOver {
  // Kind and place of each ball, in the notation that Open reads.
  const char* balls;
  int moves;
  int countedMoves, countedBalls;  // what the bonus pays for, beside the special balls that it makes
};
struct WinBonus : OpenLevel, testing::WithParamInterface<LeftOver> {
  int Score(bool isSkipped) {
    Open(GetParam().balls);
    auto play = GameRelevantDatas::Instance;
    play->SetMoveAmount(GetParam().moves);
    // The flag is set before the tick starts, so a skipped bonus is skipped from its first step.
    play->TapToSkipActivated = isSkipped;
    play->Run(world.Load(R"({ "TickIncrementScoreAndPlayVFXAndSFX": {} })")->Get<ITick>()->Tick());
    world.Play(4);
    return ScoreManager::Instance->GameScore();
  }
  static int Counted() {
    auto& worth = EditorClassInitializer::Instance->Scores();
    // For the case with four balls and one move this is 1 * remainingMove + 3 * singleScore.
    return GetParam().countedMoves * worth.remainingMove + GetParam().countedBalls * worth.singleScore;
  }
};

TEST_P(WinBonus, PaysForWhatIsLeft) { EXPECT_EQ(Score(false), Counted()); }
TEST_P(WinBonus, PaysAtLeastAsMuchWhenSkipped) { EXPECT_GE(Score(true), Counted()); }

// The last two cases are the edges: moves without balls still pay for each move, and a ball
// without moves pays nothing.
INSTANTIATE_TEST_SUITE_P(Levels, WinBonus,
                         testing::Values(LeftOver{"Red 0 0, Blue 2 0", 5, 5, 0},
                                         LeftOver{"Red 0 0, Blue 1 0, Red 2 0, Blue 3 0", 1, 1, 3},
                                         LeftOver{"", 3, 3, 0}, LeftOver{"Red 0 0", 0, 0, 0}));

TEST_F(OpenLevel, EndsTheBonusAtATap) {
  Template("app/LastingRoot").Create();
  Open("Red -3 0, Blue -1 0, Red 1 0, Blue 3 0");
  auto play = GameRelevantDatas::Instance;
  play->SetMoveAmount(8);
  play->Run(
      world
          .Load(R"({ "TickIncrementScoreAndPlayVFXAndSFX": { "FlyToTargetBallTemplate": "level/balls/MoveFlight" } })")
          ->Get<ITick>()
          ->Tick());
  world.Play(0.15f);
  play->TapToSkipActivated = true;
  int left = Moves(), score = ScoreManager::Instance->GameScore();
  // Two of the 8 moves are spent in the first 0.15 seconds, so the tap comes while the bonus is
  // under way.
  EXPECT_EQ(left, 6);
  world.Play(4);
  EXPECT_EQ(Moves(), left);
  EXPECT_EQ(Balls(), 4) << "no special ball goes off";
  // The 6 moves left are paid in one go on top of the score so far, while the counter of moves
  // stays at 6.
  EXPECT_GE(ScoreManager::Instance->GameScore(),
            score + left * EditorClassInitializer::Instance->Scores().remainingMove);
}
