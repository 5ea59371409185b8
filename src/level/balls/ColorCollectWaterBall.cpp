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
  // The waters rise at once: so what they lack and the balloons that are whole always fit each other.
  bool OnAction(const BallActionData& data) override {
    OnExplodeBreak::OnAction(data);
    for (auto& water : LevelObjWater::OfCurrentField()) water->IncreaseWaterAmount(1);
    return true;
  }
  void Break() override {
    Splash();
    AttachedBall()->Destroy();
  }

  void Splash() {
    auto ball = Get<BallColorCollectWater>();
    auto splash = ball->ColorCollectWaterExplodeParticleTemplate;
    if (!splash) Log::Error("There is no explosion particle attached to : {0}, {1}!", ball->MainType, ball->SubType);
    ShowBriefly(splash, object->Position());
  }
};
DESCRIBE(OnExplodeColorCollectWater)
