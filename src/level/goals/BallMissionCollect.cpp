#include "level/goals/BallMissionCollect.h"

#include "foundation/remote/EditorClassInitializer.h"
#include "level/balls/OnUpdateStabilizeGivenObjects.h"
#include "level/core/Interaction.h"
#include "level/goals/GoalBall.h"

DESCRIBE(MissionCollectBallInfoSO, MissionCollectSprites, MissionCollectExplodeParticle)
DESCRIBE(BallMissionCollect, AmountToDestroy, MissionCollectSR)

void BallMissionCollect::OnStart() {
  Score = EditorClassInitializer::Instance->Scores().normalCollect;
  BallBase::OnStart();
}
void BallMissionCollect::ShowHitsLeft() const {
  int last = int(MissionCollectSprites.size()) - 1;
  if (last >= 0) MissionCollectSR->Sprite = MissionCollectSprites[std::clamp(AmountToDestroy, 0, last)];
}

class ApplyMissionCollectSO : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = Get<BallMissionCollect>();
    auto info = InfoOf<MissionCollectBallInfoSO>(*ball);
    if (!info) return false;
    ball->MissionCollectSprites = info->MissionCollectSprites;
    ball->MissionCollectExplodeParticleTemplate = info->MissionCollectExplodeParticle;
    ball->AmountToDestroy = int(ball->MissionCollectSprites.size()) - 1;
    ball->ShowHitsLeft();
    ball->SetName();
    if (std::ranges::count(missionCollectSubTypesToNotStabilize, ball->SubType) > 0)
      if (auto stabilizer = Get<OnUpdateStabilizeGivenObjects>()) object->Destroy(stabilizer);
    return true;
  }

 public:
  std::vector<std::string> missionCollectSubTypesToNotStabilize;  // these roll
};
DESCRIBE(ApplyMissionCollectSO, missionCollectSubTypesToNotStabilize)

class OnExplodeMissionCollect : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    Interaction game("Game");
    auto ball = Get<BallMissionCollect>();
    ShowBriefly(ball->MissionCollectExplodeParticleTemplate, object->Position());
    ball->isDestroyed = ball->AmountToDestroy < 1;
    if (ball->isDestroyed) return ball->Destroy(), true;
    --ball->AmountToDestroy;
    ball->ShowHitsLeft();
    return false;
  }
};
DESCRIBE(OnExplodeMissionCollect)
