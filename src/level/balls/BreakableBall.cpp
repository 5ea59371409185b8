#include "level/balls/BreakableBall.h"

#include "app/audio/AudioManager.h"
#include "engine/View.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/core/BallInfo.h"
#include "level/core/Interaction.h"
#include "level/core/OnActionBase.h"
#include "level/files/AdditionalData.h"

DESCRIBE(BreakableBallData, AmountToDestroy)
DESCRIBE(BreakableBall, data, BallSR, SetDestroyAmount, GetDestroyAmount)
DESCRIBE(BallRock)
DESCRIBE(BallIce)

void BreakableBall::OnStart() {
  BallBase::OnStart();
  Score = EditorClassInitializer::Instance->Scores().singleScore;
}

void BreakableBall::LoadDataGameActions(const BallSaveData& record) {
  data = ReadAdditionalData<BreakableBallData>(record.AdditionalData);
  BallBase::LoadDataGameActions(record);
}
BallSaveData BreakableBall::SaveData() {
  auto record = BallBase::SaveData();
  record.AdditionalData = ToJson(data);
  return record;
}

void BreakableBall::SetDestroyAmount(int hits) {
  data.AmountToDestroy = hits;
  ShowHitsLeft();
}
void BreakableBall::Wear(std::vector<Sprite> spritesByHits) {
  sprites = std::move(spritesByHits);
  ShowHitsLeft();
}
void BreakableBall::ShowHitsLeft() {  // more hits than pictures look like the most of them
  if (!sprites.empty()) BallSR->Sprite = sprites[std::clamp(data.AmountToDestroy, 1, int(sprites.size())) - 1];
}

class BreakableBallInfoSO : public BaseBallInfoAsset {
 public:
  std::vector<Sprite> SpriteList;  // by hits left
};
DESCRIBE(BreakableBallInfoSO, SpriteList)

class ApplyBreakableBallSO : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = Get<BreakableBall>();
    auto info = InfoOf<BreakableBallInfoSO>(*ball);
    if (!info) return false;
    ball->Wear(info->SpriteList);
    ball->SetName();
    return true;
  }
};
DESCRIBE(ApplyBreakableBallSO)

// Several hits in one frame count as one.
class OnExplodeBreakableBall : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    AttachedBall()->isDestroyed = true;
    Run(TakeHit());
    return true;
  }
  Routine TakeHit() {
    Interaction game("Game");
    AudioManager::Instance->PlaySound(ExplosionSound);
    co_await EndOfFrame();
    auto ball = Get<BreakableBall>();
    int left = ball->GetDestroyAmount() - 1;
    if (left < 1) {
      ball->Destroy();
      co_return;
    }
    ball->SetDestroyAmount(left);
    ball->isDestroyed = false;
  }

 public:
  GameAudioNames ExplosionSound = GameAudioNames::ObstacleBallRockExplosionSound;
};
DESCRIBE(OnExplodeBreakableBall, ExplosionSound)
