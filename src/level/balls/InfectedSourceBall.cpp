// A beehive. When it breaks, its honey covers other balls.
#include "level/balls/OnActionBase.h"
#include "level/balls/projectiles/FlyToTargetNormalBallAndActivateHoney.h"

class BallInfectedSource : public BallBase {};
DESCRIBE(BallInfectedSource)

class OnExplodeInfectedSourceBall : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = AttachedBall();
    ball->isDestroyed = true;
    // The number of flights is fixed: unlike the paint flask, the hive doesn't count possible
    // targets first.
    for (int i = 0; i < MaxAmountOfBallsToInfect; ++i) {
      auto honey = InfectedFlyToTargetTemplate.Create<FlyToTargetNormalBallAndActivateHoney>(object->Position());
      // Each honey gets the hive's types before Destroy, and StartFlight is passed null.
      honey->SetData(ball->MainType, ball->SubType);
      honey->StartFlight(nullptr);
    }
    ball->Destroy();
    return true;
  }

 public:
  int MaxAmountOfBallsToInfect = 3;
  Template InfectedFlyToTargetTemplate;
};
DESCRIBE(OnExplodeInfectedSourceBall, MaxAmountOfBallsToInfect, InfectedFlyToTargetTemplate)
