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
  bool CanBeTeleported() const override { return false; }

  BallMissionHarvestCollectData MissionHarvestCollectData;
  std::vector<Ref<Picture>> HarvestSRList;
  bool SpreadsFlowers = false;  // over all that its goal asks for; else it loses them at the end
  Ref<Animator> HarvestCollectAnimator;

 private:
  int Worth(const ScoresEditorClass& scores) const override;
  void OnEnabled() override;
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override;
  void ConnectToGoal();
  void LoseFlower(const std::string& mainType, const std::string& subType);
  int LastFlower() const;
  Routine Leave();
  int wanted = 0;  // by its goal
};
