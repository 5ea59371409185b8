#include "level/goals/BallMissionUnderCollect.h"

#include "foundation/remote/EditorClassInitializer.h"
#include "level/core/Interaction.h"
#include "level/goals/GoalBall.h"

DESCRIBE(MissionUnderCollectBallInfoSO, UnderCollectBackFillTexture, UnderCollectTexture)
DESCRIBE(BallMissionUnderCollect, UnderCollectSR, UnderCollectTextureSR)

void BallMissionUnderCollect::OnStart() {
  Score = EditorClassInitializer::Instance->Scores().underCollect;
  BallBase::OnStart();
}

class ApplyMissionUnderCollectSO : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = Get<BallMissionUnderCollect>();
    auto info = InfoOf<MissionUnderCollectBallInfoSO>(*ball);
    if (!info) return false;
    ball->UnderCollectSR->Sprite = info->UnderCollectBackFillTexture;
    if (ball->UnderCollectTextureSR) ball->UnderCollectTextureSR->Sprite = info->UnderCollectTexture;
    ball->SetName();
    return true;
  }
};
DESCRIBE(ApplyMissionUnderCollectSO)

class OnExplodeUnderCollect : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    AttachedBall()->isDestroyed = true;
    Run(Clear());
    return true;
  }
  Routine Clear() {
    Interaction game("Game");
    co_await EndOfFrame();
    AttachedBall()->Destroy();
  }
};
DESCRIBE(OnExplodeUnderCollect)
