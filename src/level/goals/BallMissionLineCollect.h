// Baby animals, which have to come down to a line. Nothing that pops hurts them: it only clears their way.
#pragma once
#include "app/audio/SoundNames.h"
#include "level/balls/BallBase.h"
#include "level/balls/BaseBallInfoAsset.h"
#include "level/goals/PhysicsLineCollect.h"

class MissionLineCollectBallInfoSO : public BaseBallInfoAsset {
 public:
  Template LineCollectTemplate;  // its picture, which shows the icon
  Template ExplosionParticleTemplate;
  GameAudioNames Voice = GameAudioNames::LineCollectBirdsSound;  // when it comes

  Ref<Object> CreateLook(Ref<Object> parent) const;
};

struct BallMissionLineCollectData {  // in the level file
  float FallMass = 10;               // while it glides
};

class BallMissionLineCollect : public BallBase {
 public:
  void Wear(Ref<MissionLineCollectBallInfoSO> info);
  void OnChainConnect(const ChainConnectionData& data) override;
  void OnChainDisconnect(const ChainConnectionData& data) override;

  Ref<PhysicsLineCollect> LineCollectPhysic;
  Ref<Object> LineCollectContainerParent;  // where its picture goes
  Ref<Object> IvyTexture;                  // holds it to a chain
  Template ExplosionParticleTemplate;

 private:
  int Worth(const ScoresEditorClass& scores) const override;
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override;
  void OnStart() override;
  void ShowChain();

  Ref<Object> CurrentLineCollectObj;
  GameAudioNames voice = GameAudioNames::Blank;
};
