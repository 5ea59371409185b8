// Things that split into smaller ones. The smallest are collected.
#pragma once
#include "engine/Drawing.h"
#include "level/balls/BallBase.h"
#include "level/balls/BaseBallInfoAsset.h"
#include "level/goals/IBallContainer.h"

class MissionFragileCollectBallInfoSO : public BaseBallInfoAsset {
 public:
  Sprite FragileCollectSprite;
  int MaxDivisionAmount = 0;  // pieces that it splits into
  std::vector<float> Sizes;   // the smallest first
  Template TrailTemplate;     // behind a piece that finds its place
};

struct BallMissionFragileCollectData {  // in the level file
  std::vector<float> Sizes;
  int MaxDivisionAmount = 0;
  int AmountToDestroy = 0;  // sizes that are left, this one too; 0: all
};

class BallMissionFragileCollect : public BallBase, public IBallContainer {
 public:
  void ApplyInfo(Ref<MissionFragileCollectBallInfoSO> info);
  Running StartMove(Vector2 target, float waitTime);  // a new piece flies to its place

  int AmountToDestroy() const override;  // pieces that it can still become
  int SpawnAmount() const override { return MissionFragileCollectData.MaxDivisionAmount; }
  bool IsPinned() const override { return isPinned; }

  BallMissionFragileCollectData MissionFragileCollectData;
  Ref<Picture> FragileCollectSR;
  Ref<MissionFragileCollectBallInfoSO> FragileCollectBallInfoSO;

 private:
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override;
  Routine MoveToPlace(Vector2 target, float waitTime);
};
