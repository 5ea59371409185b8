/*
 * Ties a basket to its goal, so that flowers go as the goal is filled and not by the hit itself. A
 * hit passes the ball's type to MissionsManager. The basket listens there from OnEnabled on:
 * ConnectToGoal takes over the wanted amount, and LoseFlower counts down, hides flowers and at 0
 * starts Leave, which plays the farewell and destroys the basket.
 */
#include "level/goals/BallMissionHarvestCollect.h"

#include "foundation/common/Objects.h"
#include "foundation/remote/ScoresEditorClass.h"
#include "level/balls/ApplyBallInfo.h"
#include "level/balls/OnActionBase.h"
#include "level/files/AdditionalData.h"
#include "level/goals/MissionsManager.h"

DESCRIBE(MissionHarvestCollectBallInfoSO, HarvestSprites)
DESCRIBE(BallMissionHarvestCollectData, AmountToDestroy)
DESCRIBE(BallMissionHarvestCollect, MissionHarvestCollectData, HarvestSRList, HarvestCollectAnimator, SpreadsFlowers)

int BallMissionHarvestCollect::Worth(const ScoresEditorClass& scores) const { return scores.reapingCollect; }
void BallMissionHarvestCollect::ReadOwnData(const std::string& json) {
  MissionHarvestCollectData = ReadAdditionalData<BallMissionHarvestCollectData>(json);
}
std::string BallMissionHarvestCollect::OwnData() const { return ToJson(MissionHarvestCollectData); }

// --- its goal
void BallMissionHarvestCollect::OnEnabled() {
  auto goals = MissionsManager::Instance;
  // Without a goals manager the basket hears nothing and so never loses a flower.
  if (!goals) return;
  goals->OnMissionsLoaded.Add(this, &BallMissionHarvestCollect::ConnectToGoal);
  goals->OnCanIncreaseMissionCurrentAmount.Add(this, &BallMissionHarvestCollect::LoseFlower);
}
void BallMissionHarvestCollect::ConnectToGoal() {
  // A matching goal replaces the amount from the level file. If several match, the last one
  // counts. If none does, the amount stays and wanted remains 0.
  for (auto& goal : MissionsManager::Instance->MissionEntries->Entries)
    if (goal.CheckTypeSimilarity(MainType, SubType))
      MissionHarvestCollectData.AmountToDestroy = wanted = goal.MaxAmount;
}

// The first flower stays in the basket until that goes.
int BallMissionHarvestCollect::LastFlower() const {
  int left = MissionHarvestCollectData.AmountToDestroy;
  // With 20 wanted and 5 flowers, each stands for 4. At 20 left the last index is 20 / 4 - 1 = 4
  // and all show, at 19 it is 3, and below 8 it is 0. Fewer wanted than flowers makes this 0, and
  // then the plain count is the index.
  int each = SpreadsFlowers ? wanted / int(HarvestSRList.size()) : 0;
  return each > 0 ? std::max(0, left / each - 1) : left;
}
void BallMissionHarvestCollect::LoseFlower(const std::string& mainType, const std::string& subType) {
  if (mainType != MainType || subType != SubType) return;
  int left = --MissionHarvestCollectData.AmountToDestroy;
  // LastFlower divides by the size of this list, but is called only inside the loop, so an empty
  // list never gets there.
  for (int i = 0; i < int(HarvestSRList.size()); ++i) HarvestSRList[i]->object->SetActive(i <= LastFlower());
  if (left < 1) Run(Leave());
}
Routine BallMissionHarvestCollect::Leave() {
  // Marked at once, although the object stays until its animation has ended.
  isDestroyed = true;
  float seconds = 1;
  if (HarvestCollectAnimator) HarvestCollectAnimator->Trigger("Reaper");
  // The animator gets a frame to take up the trigger before its current clip is measured. Without
  // an animator the basket waits one second.
  co_await NextFrame();
  if (HarvestCollectAnimator) seconds = GetCurrentClipLength(*HarvestCollectAnimator);
  co_await Seconds(seconds);
  Destroy();
}

// --- behaviours
class ApplyMissionHarvestCollectBallSO
    : public ApplyBallInfo<BallMissionHarvestCollect, MissionHarvestCollectBallInfoSO> {
  void Apply(Ref<BallMissionHarvestCollect> ball, Ref<MissionHarvestCollectBallInfoSO> info) override {
    // The shorter list sets the limit, so surplus flowers keep the sprite they have.
    std::size_t flowers = std::min(ball->HarvestSRList.size(), info->HarvestSprites.size());
    for (std::size_t i = 0; i < flowers; ++i) ball->HarvestSRList[i]->Sprite = info->HarvestSprites[i];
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
