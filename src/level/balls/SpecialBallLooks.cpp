// What special balls do when their type changes.
#include "level/balls/SpecialBall.h"
#include "level/core/BallTypesDataManager.h"
#include "level/core/OnActionBase.h"

class SpecialBallInfoSO : public BaseBallInfoAsset {};
DESCRIBE(SpecialBallInfoSO)

class DiscoBallInfoSO : public BaseBallInfoAsset {  // of a colour
 public:
  Template DiscoAnimation;            // its looks
  Template DiscoFlyParticleTemplate;  // its projectile
};
DESCRIBE(DiscoBallInfoSO, DiscoAnimation, DiscoFlyParticleTemplate)

// Their looks are those of their templates.
class ApplySpecialBallSO : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    // The manager is only checked for being there; nothing is read from it, since the name is all
    // that changes here.
    if (!BallTypesDataManager::Instance) return false;
    AttachedBall()->SetName();
    return true;
  }
};
DESCRIBE(ApplySpecialBallSO)

class ApplyDiscoBallSO : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = Get<BallDisco>();
    auto catalogue = BallTypesDataManager::Instance;
    Ref<BaseBallInfoAsset> found;
    // Main type and subtype are both needed, as each colour has its own looks. If nothing is
    // found, the ball keeps its looks and name and the action returns false.
    if (!catalogue || !catalogue->TryGetBallInfoAssetByType(ball->MainType, ball->SubType, found)) return false;
    auto* info = dynamic_cast<DiscoBallInfoSO*>(found.Get());
    // Looks and projectile come from the same asset, so both change to the new colour together.
    ball->Wear(info->DiscoAnimation, info->DiscoFlyParticleTemplate);
    ball->SetName();
    return true;
  }
};
DESCRIBE(ApplyDiscoBallSO)
