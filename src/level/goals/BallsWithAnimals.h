// Bushes and eggs: a baby animal hides in them until pops beside them have freed it.
#pragma once
#include "level/balls/BaseBallInfoAsset.h"
#include "level/balls/ContainerBalls.h"

class BallWithAnimalInfoSO : public BaseBallInfoAsset {
 public:
  std::vector<Sprite> SpriteList;  // by hits left; it takes as many as there are
};
class MissionLineInBushBallInfoSO : public BallWithAnimalInfoSO {};
class MissionLineInEggBallInfoSO : public BallWithAnimalInfoSO {};

struct BallWithAnimalData {  // in the level file
  int AmountToDestroy = 0;   // hits left: its kind says how many
  std::string MainTypeToSpawn = "MissionLineCollect", SubTypeToSpawn;
};

class BallWithAnimal : public ContainerBall {
 public:
  void TakeHit();  // counts at once: several can follow each other in one frame
  virtual void Wear(std::vector<Sprite> spritesByHits);

  Content Inside() const override { return {data.MainTypeToSpawn, data.SubTypeToSpawn}; }
  int AmountToDestroy() const override { return data.AmountToDestroy; }
  int SpawnAmount() const override { return 1; }
  bool IsPinned() const override { return true; }
  bool CanBeTeleported() const override { return false; }

  Ref<Picture> CoverSR;

 private:
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override;
  void ShowHitsLeft();

  BallWithAnimalData data;
  std::vector<Sprite> sprites;
};

class BallLineInBush : public BallWithAnimal {
 public:
  void Wear(std::vector<Sprite> spritesByHits) override;  // the animal shows through the leaves

  Ref<Object> ToBeSpawnedLineCollectParent;

 private:
  Ref<Object> LineCollectObj;
};
class BallLineInEgg : public BallWithAnimal {};
