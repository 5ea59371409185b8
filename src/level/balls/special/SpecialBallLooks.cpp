// What special balls do when their type changes.
#include "level/balls/BallInfo.h"
#include "level/balls/OnActionBase.h"
#include "level/balls/special/SpecialBall.h"

class SpecialBallInfoSO : public BaseBallInfoAsset {};
DESCRIBE(SpecialBallInfoSO)

DESCRIBE(DiscoBallInfoSO, DiscoAnimation, DiscoFlyParticleTemplate)
DESCRIBE(DiscoLooks, Ball)

// Their looks are those of their templates.
class ApplySpecialBallSO : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    if (!BallTypesDataManager::Instance) return false;
    AttachedBall()->SetName();
    return true;
  }
};
DESCRIBE(ApplySpecialBallSO)

class ApplyDiscoBallSO : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = Get<SpecialBall>();
    auto colour = InfoOf<DiscoBallInfoSO>(*ball);
    if (!colour) return false;
    ball->Wear(colour);
    ball->SetName();
    return true;
  }
};
DESCRIBE(ApplyDiscoBallSO)
