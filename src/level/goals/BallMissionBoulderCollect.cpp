/*
 * Keeps a boulder's remaining life in two counters, CrackCounter and AmountToDestroy, which the
 * level data bring in and each hit changes. A hit goes to OnExplodeMissionBoulderCollect, which
 * cracks or shrinks the boulder and destroys it once AmountToDestroy is below 1. ApplyScale
 * derives the size from the same counter, so it has to run after every change of it.
 */
#include "level/goals/BallMissionBoulderCollect.h"

#include "app/audio/AudioManager.h"
#include "foundation/remote/ScoresEditorClass.h"
#include "level/balls/ApplyBallInfo.h"
#include "level/balls/OnActionBase.h"
#include "level/core/Interaction.h"
#include "level/files/AdditionalData.h"

DESCRIBE(MissionBoulderCollectBallInfoSO, MissionBoulderCollectSprite, MissionBoulderCollectCrackedSprite)
DESCRIBE(BallMissionBoulderCollectData, StartSize, StepSizeAddition, AmountToDestroy, CrackCounter)
DESCRIBE(BallMissionBoulderCollect, MissionBoulderCollectData, HasOwnSteps, MissionBoulderCollectSR)

int BallMissionBoulderCollect::Worth(const ScoresEditorClass& scores) const { return scores.boulderCollect; }
void BallMissionBoulderCollect::ReadOwnData(const std::string& json) {
  MissionBoulderCollectData = ReadAdditionalData<BallMissionBoulderCollectData>(json);
}
std::string BallMissionBoulderCollect::OwnData() const { return ToJson(MissionBoulderCollectData); }
void BallMissionBoulderCollect::ApplyScale() {
  auto& data = MissionBoulderCollectData;
  int steps = std::max(1, data.AmountToDestroy);
  // With StartSize 0.8, StepSizeAddition 0.5 and three shrinks to go, own steps give 0.8 + 0.5 * 2
  // = 1.8, the other way gives 0.8 * 3 = 2.4. A count of 0 is sized like 1.
  float size = HasOwnSteps ? data.StartSize + data.StepSizeAddition * float(steps - 1) : data.StartSize * float(steps);
  static constexpr float smallest = 0.3f;  // nothing would touch it any more
  size = std::max(smallest, size);
  object->SetLocalScale({size, size});
}

class ApplyMissionBoulderCollectSO : public ApplyBallInfo<BallMissionBoulderCollect, MissionBoulderCollectBallInfoSO> {
  void Apply(Ref<BallMissionBoulderCollect> ball, Ref<MissionBoulderCollectBallInfoSO> info) override {
    ball->MissionBoulderSprite = info->MissionBoulderCollectSprite;
    ball->MissionBoulderCrackedSprite = info->MissionBoulderCollectCrackedSprite;
    ball->MissionBoulderCollectSR->Sprite = ball->MissionBoulderSprite;
    ball->ApplyScale();
  }
};
DESCRIBE(ApplyMissionBoulderCollectSO)

class OnExplodeMissionBoulderCollect : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    Interaction game("Game");
    AudioManager::Instance->PlaySoundOneShot(GameAudioNames::Boulder);
    auto ball = Get<BallMissionBoulderCollect>();
    // A boulder that starts with 0 skips this and is destroyed by its first hit.
    if (ball->MissionBoulderCollectData.AmountToDestroy > 0) CrackOrShrink(*ball);
    ball->isDestroyed = ball->MissionBoulderCollectData.AmountToDestroy < 1;
    if (ball->isDestroyed) ball->Destroy();
    return true;
  }
  static void CrackOrShrink(BallMissionBoulderCollect& ball) {
    auto& data = ball.MissionBoulderCollectData;
    if (data.CrackCounter > 0) {
      --data.CrackCounter;
      ball.MissionBoulderCollectSR->Sprite = ball.MissionBoulderCrackedSprite;
    } else {
      // Each further size takes one crack, whatever number the level gave for the first. From
      // AmountToDestroy 2 and CrackCounter 1 the hits go crack, shrink to 1, crack, shrink to 0,
      // so the fourth destroys it.
      data.CrackCounter = 1;
      --data.AmountToDestroy;
      ball.MissionBoulderCollectSR->Sprite = ball.MissionBoulderSprite;
      ball.ApplyScale();
    }
  }
};
DESCRIBE(OnExplodeMissionBoulderCollect)
