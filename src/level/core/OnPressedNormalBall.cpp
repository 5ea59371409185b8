/*
 * Lets a press on a ball without ice or honey cost a move and start the main loop, provided that
 * its group is large enough.
 */
#include "level/core/OnPressedNormalBall.h"

#include "level/balls/BallNormal.h"
#include "level/core/GameLooperManager.h"
#include "level/core/GameRelevantDatas.h"

DESCRIBE(OnPressedNormalBall, LastClickedBall)

void OnPressedNormalBall::Press(Ref<BallBase> ball) {
  auto normal = ball->Get<BallNormal>();
  if (!normal || normal->isHasIce || normal->isHaveHoney) return;

  auto group = BallManager::Instance->GetAllSimilarBallsWithSameSubType(ball);
  auto play = GameRelevantDatas::Instance;
  if (int(group.size()) < play->MinimumMatchAmount) {
    BallManager::Instance->TurnBallsIsCheckedTrueToFalse();
    return;
  }
  // The looper data must be there before the main loop starts; group is empty-handed after the
  // move.
  FillLooperData(std::move(group));
  play->DecreaseMoveAmount();
  GameLooperManager::Instance->StartMainGameLoop();
}
