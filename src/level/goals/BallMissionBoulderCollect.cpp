#include "level/goals/BallMissionBoulderCollect.h"

#include "app/audio/AudioManager.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/core/Interaction.h"
#include "level/goals/GoalBall.h"

DESCRIBE(MissionBoulderCollectBallInfoSO, MissionBoulderCollectSprite, MissionBoulderCollectCrackedSprite)
DESCRIBE(BallMissionBoulderCollectData, StartSize, StepSizeAddition, AmountToDestroy, CrackCounter)
DESCRIBE(BallMissionBoulderCollect, MissionBoulderCollectData, MissionBoulderCollectSR)

void BallMissionBoulderCollect::OnStart() {
  Score = EditorClassInitializer::Instance->Scores().boulderCollect;
  BallBase::OnStart();
}
void BallMissionBoulderCollect::LoadDataGameActions(const BallSaveData& data) {
  MissionBoulderCollectData = ReadAdditionalData<BallMissionBoulderCollectData>(data.AdditionalData);
  ApplyScale();
  BallBase::LoadDataGameActions(data);
}
BallSaveData BallMissionBoulderCollect::SaveData() {
  auto data = BallBase::SaveData();
  data.AdditionalData = ToJson(MissionBoulderCollectData);
  return data;
}
void BallMissionBoulderCollect::ApplyScale() {
  auto& [startSize, stepSizeAddition, amountToDestroy, crackCounter] = MissionBoulderCollectData;
  float size = startSize * float(std::max(1, amountToDestroy));
  object->SetLocalScale({size, size});
}

class ApplyMissionBoulderCollectSO : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = Get<BallMissionBoulderCollect>();
    auto info = InfoOf<MissionBoulderCollectBallInfoSO>(*ball);
    if (!info) return false;
    ball->MissionBoulderSprite = info->MissionBoulderCollectSprite;
    ball->MissionBoulderCrackedSprite = info->MissionBoulderCollectCrackedSprite;
    ball->MissionBoulderCollectSR->Sprite = ball->MissionBoulderSprite;
    ball->ApplyScale();
    ball->SetName();
    return true;
  }
};
DESCRIBE(ApplyMissionBoulderCollectSO)

class OnExplodeMissionBoulderCollect : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    Interaction game("Game");
    AudioManager::Instance->PlaySoundOneShot(GameAudioNames::Boulder);
    auto ball = Get<BallMissionBoulderCollect>();
    if (ball->MissionBoulderCollectData.AmountToDestroy > 0) CrackOrShrink(*ball);
    ball->isDestroyed = ball->MissionBoulderCollectData.AmountToDestroy < 1;
    if (ball->isDestroyed) ball->Destroy();
    return true;
  }
  static void CrackOrShrink(BallMissionBoulderCollect& ball) {
    auto& data = ball.MissionBoulderCollectData;
    bool shrinks = data.CrackCounter < 1;
    if (shrinks) --data.AmountToDestroy, data.CrackCounter = 1;
    else --data.CrackCounter;
    ball.MissionBoulderCollectSR->Sprite = shrinks ? ball.MissionBoulderSprite : ball.MissionBoulderCrackedSprite;
    ball.ApplyScale();
  }
};
DESCRIBE(OnExplodeMissionBoulderCollect)
