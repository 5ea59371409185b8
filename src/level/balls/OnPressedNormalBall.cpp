/*
 * Lets a tap through only for a coloured ball without covers whose group reaches
 * MinimumMatchAmount. The group is then handed over before the loop starts, and the move is
 * already spent by that time.
 */
#include "level/balls/OnPressedNormalBall.h"

#include "level/balls/BallNormal.h"
#include "level/core/GameLooperManager.h"
#include "level/core/GameRelevantDatas.h"

DESCRIBE(OnPressedNormalBall, LastClickedBall)

void OnPressedNormalBall::Press(Ref<BallBase> ball) {
  auto normal = ball->Get<BallNormal>();
  if (!normal) return;
  if (normal->IsHasIce() || normal->IsHasHoney()) return Refuse(ball);

  auto group = BallManager::Instance->GetAllSimilarBallsWithSameSubType(ball);
  auto play = GameRelevantDatas::Instance;
  if (int(group.size()) < play->MinimumMatchAmount) {
    BallManager::Instance->TurnBallsIsCheckedTrueToFalse();
    return Refuse(ball);
  }
  FillLooperData(std::move(group));
  play->DecreaseMoveAmount();
  GameLooperManager::Instance->StartMainGameLoop();
}
