// Plants on soil that grow ripe by pops of their colour: the first hit takes the soil off, the second one collects.
#pragma once
#include "engine/Drawing.h"
#include "level/balls/BallBase.h"
#include "level/balls/BaseBallInfoAsset.h"

class MissionColorCollectBallInfoSO : public BaseBallInfoAsset {
 public:
  std::string MainTypeGetAffectedFrom, SubTypeGetAffectedFrom;
  Sprite MissionColorCollectSprite, MissionColorCollectSoilSprite;
  Template MissionColorCollectExplodeParticle, MissionColorCollectSoilParticle;
};

struct BallMissionColorCollectData {  // in the level file
  int AmountToDestroy = 2;
  std::string MainTypeGetAffectedFrom, SubTypeGetAffectedFrom;
};

class BallMissionColorCollect : public BallBase {
 public:
  BallMissionColorCollectData MissionColorCollectData;
  Ref<Picture> MissionColorCollectSR, MissionColorCollectSoilSR;
  Template MissionColorCollectExplodeParticleTemplate, MissionColorCollectSoilParticleTemplate;

 private:
  int Worth(const ScoresEditorClass& scores) const override;
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override;
};
