// A balloon full of water. When it bursts, every water of the game field rises.
#include "level/balls/ColoredObstacle.h"
#include "level/balls/OnExplodeBreak.h"
#include "level/balls/ShowBriefly.h"
#include "level/obstacles/water/LevelObjWater.h"

class ColorCollectWaterBallInfoSO : public ColoredObstacleInfoSO {
 public:
  Template ColorCollectWaterExplodeParticleTemplate;  // its water in the air
};
DESCRIBE(ColorCollectWaterBallInfoSO, ColorCollectWaterExplodeParticleTemplate)

class BallColorCollectWater : public ColoredObstacle {
  void Wear(const ColoredObstacleInfoSO& info) override {
    ColoredObstacle::Wear(info);
    ColorCollectWaterExplodeParticleTemplate =
        dynamic_cast<const ColorCollectWaterBallInfoSO&>(info).ColorCollectWaterExplodeParticleTemplate;
  }

 public:
  Template ColorCollectWaterExplodeParticleTemplate;
};
DESCRIBE(BallColorCollectWater, ColorCollectWaterExplodeParticleTemplate)

class OnExplodeColorCollectWater : public OnExplodeBreak {
 public:
  OnExplodeColorCollectWater() : OnExplodeBreak(GameAudioNames::ColoredWaterBalloonExp) {}

 private:
  void Break() override {
    Splash();
    AttachedBall()->Destroy();  // first: the waters count the balloons that are left
    for (auto& water : LevelObjWater::OfCurrentField()) water->IncreaseWaterAmount(1);
  }

  void Splash() {
    auto ball = Get<BallColorCollectWater>();
    auto splash = ball->ColorCollectWaterExplodeParticleTemplate;
    if (!splash) Log::Error("There is no explosion particle attached to : {0}, {1}!", ball->MainType, ball->SubType);
    ShowBriefly(splash, object->Position());
  }
};
DESCRIBE(OnExplodeColorCollectWater)
