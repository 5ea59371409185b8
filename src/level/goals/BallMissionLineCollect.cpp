/*
 * Dresses a ball as an animal and keeps its looks and physics in step with its chains. Wear builds
 * the look from the info and hands its animator to LineCollectPhysic, which also holds the
 * FallMass that level files read and write. Every chain event goes through ShowChain, which works
 * out the whole state anew. An explosion destroys the ball in one go.
 */
#include "level/goals/BallMissionLineCollect.h"

#include "app/audio/AudioManager.h"
#include "engine/View.h"
#include "foundation/remote/ScoresEditorClass.h"
#include "level/balls/ApplyBallInfo.h"
#include "level/balls/ShowBriefly.h"
#include "level/core/Interaction.h"
#include "level/files/AdditionalData.h"

DESCRIBE(MissionLineCollectBallInfoSO, LineCollectTemplate, ExplosionParticleTemplate, Voice)
DESCRIBE(BallMissionLineCollectData, FallMass)
DESCRIBE(BallMissionLineCollect, LineCollectPhysic, LineCollectContainerParent, IvyTexture, CurrentLineCollectObj)

Ref<Object> MissionLineCollectBallInfoSO::CreateLook(Ref<Object> parent) const {
  auto look = LineCollectTemplate.Create(parent->Position(), parent);
  // The template needs a child called "Animal" with a Picture, as neither is checked here.
  look->Child("Animal")->Get<Picture>()->Sprite = MissionIcon;
  return look;
}

int BallMissionLineCollect::Worth(const ScoresEditorClass& scores) const { return scores.lineCollect; }
void BallMissionLineCollect::ReadOwnData(const std::string& json) {
  // The ball keeps no copy: OwnData reads the value back from the physics, so a change made there
  // is saved too.
  LineCollectPhysic->FallMass = ReadAdditionalData<BallMissionLineCollectData>(json).FallMass;
}
std::string BallMissionLineCollect::OwnData() const {
  return ToJson(BallMissionLineCollectData{LineCollectPhysic->FallMass});
}

void BallMissionLineCollect::Wear(Ref<MissionLineCollectBallInfoSO> info) {
  ExplosionParticleTemplate = info->ExplosionParticleTemplate;
  voice = info->Voice;
  // A ball can be dressed again, so the former look goes first and two never lie on top of each
  // other.
  if (CurrentLineCollectObj) CurrentLineCollectObj->Destroy();
  CurrentLineCollectObj = info->CreateLook(LineCollectContainerParent);
  // The animator belongs to the look just made, so the physics needs the new one after each
  // change.
  LineCollectPhysic->SetAnimator(CurrentLineCollectObj->Get<Animator>());
}

void BallMissionLineCollect::OnStart() {
  BallBase::OnStart();
  // The voice is Blank until Wear has set it, so the ball should be dressed before it starts.
  AudioManager::Instance->PlaySoundOneShot(voice);
}

// --- chains
void BallMissionLineCollect::OnChainConnect(const ChainConnectionData& data) {
  BallBase::OnChainConnect(data);
  ShowChain();
}
void BallMissionLineCollect::OnChainDisconnect(const ChainConnectionData& data) {
  // The base class handles the event first, because ShowChain then asks it about the chains that
  // are left.
  BallBase::OnChainDisconnect(data);
  ShowChain();
}
void BallMissionLineCollect::ShowChain() {
  static constexpr int beforeLines = 6, beforeChains = 103;
  // Asked anew and not taken from the event: a ball on two chains that loses one is still tied,
  // and keeps its ivy and its order.
  bool isTied = IsConnectedToAnyChain();
  LineCollectPhysic->SetIsOnChain(isTied);
  IvyTexture->SetActive(isTied);
  object->GetInChildren<Group>()->Order = isTied ? beforeChains : beforeLines;
}

class ApplyMissionLineCollectSO : public ApplyBallInfo<BallMissionLineCollect, MissionLineCollectBallInfoSO> {
  void Apply(Ref<BallMissionLineCollect> ball, Ref<MissionLineCollectBallInfoSO> info) override { ball->Wear(info); }
};
DESCRIBE(ApplyMissionLineCollectSO)

class OnExplodeMissionLineCollect : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    Interaction game("Game");
    auto ball = Get<BallMissionLineCollect>();
    ball->isDestroyed = true;
    // Shown before Destroy, while the ball's place can still be read.
    ShowBriefly(ball->ExplosionParticleTemplate, object->Position());
    ball->Destroy();
    return true;
  }
};
DESCRIBE(OnExplodeMissionLineCollect)
