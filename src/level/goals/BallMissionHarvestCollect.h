// A basket of flowers, of which each hit collects one until its goal is reached.
#pragma once
#include "engine/View.h"
#include "level/balls/BallBase.h"
#include "level/balls/BaseBallInfoAsset.h"

class MissionHarvestCollectBallInfoSO : public BaseBallInfoAsset {
 public:
  std::vector<Sprite> HarvestSprites;  // one for each flower
};

struct BallMissionHarvestCollectData {  // in the level file
  int AmountToDestroy = 5;
};

class BallMissionHarvestCollect : public BallBase {
 public:
  BallSaveData SaveData() override;
  bool CanBeTeleported() const override { return false; }

  BallMissionHarvestCollectData MissionHarvestCollectData;
  std::vector<Ref<Picture>> HarvestSRList;
  Ref<Animator> HarvestCollectAnimator;

 private:
  void OnStart() override;
  void OnEnabled() override;
  void LoadDataGameActions(const BallSaveData& data) override;
  void ConnectToGoal();
  void LoseFlower(const std::string& mainType, const std::string& subType);
  Routine Leave();
};
