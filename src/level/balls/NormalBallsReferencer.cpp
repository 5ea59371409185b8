/*
 * Keeps the map in step with BallManager's events from OnStart on. Removal looks a ball up by main
 * type and index, so neither may change in between.
 */
#include "level/balls/NormalBallsReferencer.h"

#include "level/balls/BallManager.h"
#include "level/balls/BallNormal.h"

DESCRIBE(NormalBallsReferencer, BallTypeToAccept, NormalBalls)

void NormalBallsReferencer::OnStart() {
  auto registry = BallManager::Instance;
  registry->OnBallAdded.Add(this, [this](Ref<BallBase> ball) {
    if (ball->MainType == BallTypeToAccept) NormalBalls[ball->Index] = ball->Get<BallNormal>();
  });
  registry->OnBallRemove.Add(this, [this](Ref<BallBase> ball) {
    if (ball->MainType == BallTypeToAccept) NormalBalls.Remove(ball->Index);
  });
}
