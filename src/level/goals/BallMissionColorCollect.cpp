#include "level/goals/BallMissionColorCollect.h"

#include "foundation/remote/EditorClassInitializer.h"
#include "level/balls/BallPermissions.h"
#include "level/core/Interaction.h"
#include "level/goals/GoalBall.h"

DESCRIBE(MissionColorCollectBallInfoSO, MainTypeGetAffectedFrom, SubTypeGetAffectedFrom, MissionColorCollectSprite,
         MissionColorCollectSoilSprite, MissionColorCollectExplodeParticle, MissionColorCollectSoilParticle)
DESCRIBE(BallMissionColorCollectData, AmountToDestroy, MainTypeGetAffectedFrom, SubTypeGetAffectedFrom)
DESCRIBE(BallMissionColorCollect, MissionColorCollectData, MissionColorCollectSR, MissionColorCollectSoilSR)

void BallMissionColorCollect::OnStart() {
  Score = EditorClassInitializer::Instance->Scores().coloredCollect;
  BallBase::OnStart();
}
void BallMissionColorCollect::LoadDataGameActions(const BallSaveData& data) {
  MissionColorCollectData = ReadAdditionalData<BallMissionColorCollectData>(data.AdditionalData);
  BallBase::LoadDataGameActions(data);
}
BallSaveData BallMissionColorCollect::SaveData() {
  auto data = BallBase::SaveData();
  data.AdditionalData = ToJson(MissionColorCollectData);
  return data;
}

// Every one takes two hits, whatever its level says.
class ApplyMissionColorCollectSO : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = Get<BallMissionColorCollect>();
    auto info = InfoOf<MissionColorCollectBallInfoSO>(*ball);
    if (!info) return false;
    ball->MissionColorCollectData = {};
    ball->MissionColorCollectData.MainTypeGetAffectedFrom = info->MainTypeGetAffectedFrom;
    ball->MissionColorCollectData.SubTypeGetAffectedFrom = info->SubTypeGetAffectedFrom;
    ball->MissionColorCollectSR->Sprite = info->MissionColorCollectSprite;
    ball->MissionColorCollectSoilSR->Sprite = info->MissionColorCollectSoilSprite;
    ball->MissionColorCollectExplodeParticleTemplate = info->MissionColorCollectExplodeParticle;
    ball->MissionColorCollectSoilParticleTemplate = info->MissionColorCollectSoilParticle;
    if (auto permission = Get<OnGetAffectedPermissionByBallTypes>())
      permission->TypesToAccept.push_back({info->MainTypeGetAffectedFrom, {info->SubTypeGetAffectedFrom}});
    ball->SetName();
    return true;
  }
};
DESCRIBE(ApplyMissionColorCollectSO)

class OnExplodeMissionColorCollect : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    Interaction game("Game");
    auto ball = Get<BallMissionColorCollect>();
    int& hitsLeft = ball->MissionColorCollectData.AmountToDestroy;
    if (hitsLeft >= 2) ShowBriefly(ball->MissionColorCollectSoilParticleTemplate, object->Position());
    if (hitsLeft == 2) ball->MissionColorCollectSoilSR->object->SetActive(false);
    if (hitsLeft == 1) ShowBriefly(ball->MissionColorCollectExplodeParticleTemplate, object->Position());
    --hitsLeft;
    ball->isDestroyed = hitsLeft < 1;
    if (ball->isDestroyed) ball->Destroy();
    return true;
  }
};
DESCRIBE(OnExplodeMissionColorCollect)
