#include "level/goals/BallMissionHarvestCollect.h"

#include "foundation/common/Objects.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/goals/GoalBall.h"
#include "level/goals/MissionsManager.h"

DESCRIBE(MissionHarvestCollectBallInfoSO, HarvestSprites)
DESCRIBE(BallMissionHarvestCollectData, AmountToDestroy)
DESCRIBE(BallMissionHarvestCollect, MissionHarvestCollectData, HarvestSRList, HarvestCollectAnimator)

void BallMissionHarvestCollect::OnStart() {
  Score = EditorClassInitializer::Instance->Scores().reapingCollect;
  BallBase::OnStart();
}
void BallMissionHarvestCollect::LoadDataGameActions(const BallSaveData& data) {
  MissionHarvestCollectData = ReadAdditionalData<BallMissionHarvestCollectData>(data.AdditionalData);
  BallBase::LoadDataGameActions(data);
}
BallSaveData BallMissionHarvestCollect::SaveData() {
  auto data = BallBase::SaveData();
  data.AdditionalData = ToJson(MissionHarvestCollectData);
  return data;
}

// --- its goal
void BallMissionHarvestCollect::OnEnabled() {
  auto goals = MissionsManager::Instance;
  if (!goals) return;
  goals->OnMissionsLoaded.Add(this, &BallMissionHarvestCollect::ConnectToGoal);
  goals->OnCanIncreaseMissionCurrentAmount.Add(this, &BallMissionHarvestCollect::LoseFlower);
}
void BallMissionHarvestCollect::ConnectToGoal() {
  for (auto& goal : MissionsManager::Instance->MissionEntries->Entries)
    if (goal.CheckTypeSimilarity(MainType, SubType)) MissionHarvestCollectData.AmountToDestroy = goal.MaxAmount;
}

void BallMissionHarvestCollect::LoseFlower(const std::string& mainType, const std::string& subType) {
  if (mainType != MainType || subType != SubType) return;
  int flowersLeft = --MissionHarvestCollectData.AmountToDestroy;
  for (int i = 0; i < int(HarvestSRList.size()); ++i) HarvestSRList[i]->object->SetActive(i <= flowersLeft);
  if (flowersLeft < 1) Run(Leave());
}
Routine BallMissionHarvestCollect::Leave() {
  isDestroyed = true;
  float seconds = 1;
  if (HarvestCollectAnimator) HarvestCollectAnimator->Trigger("Reaper");
  co_await NextFrame();
  if (HarvestCollectAnimator) seconds = GetCurrentClipLength(*HarvestCollectAnimator);
  co_await Seconds(seconds);
  Destroy();
}

// --- behaviours
class ApplyMissionHarvestCollectBallSO : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = Get<BallMissionHarvestCollect>();
    auto info = InfoOf<MissionHarvestCollectBallInfoSO>(*ball);
    if (!info) return false;
    std::size_t flowers = std::min(ball->HarvestSRList.size(), info->HarvestSprites.size());
    for (std::size_t i = 0; i < flowers; ++i) ball->HarvestSRList[i]->Sprite = info->HarvestSprites[i];
    ball->SetName();
    return true;
  }
};
DESCRIBE(ApplyMissionHarvestCollectBallSO)

class OnExplodeMissionHarvestCollect : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = AttachedBall();
    if (auto goals = MissionsManager::Instance)
      goals->TryIncreaseToMissions(ball->MainType, ball->SubType, object->Position());
    return true;
  }
};
DESCRIBE(OnExplodeMissionHarvestCollect)
