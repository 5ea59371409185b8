// What special balls do when their type changes.
#include "level/balls/ApplyBallInfo.h"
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

class ApplyDiscoBallSO : public ApplyBallInfo<SpecialBall, DiscoBallInfoSO> {
  void Apply(Ref<SpecialBall> ball, Ref<DiscoBallInfoSO> colour) override { ball->Wear(colour); }
};
DESCRIBE(ApplyDiscoBallSO)
