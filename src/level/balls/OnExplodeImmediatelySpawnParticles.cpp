// What is seen at the very moment at which a ball explodes: an effect for each of its sub types.
#include "level/balls/OnActionBase.h"
#include "level/balls/ShowBriefly.h"
#include "level/core/InteractionManager.h"

struct SubTypeToParticleTemplate {
  std::string _mainType, _subType;  // no sub type: all of them
  Template _particleTemplate;
};
DESCRIBE(SubTypeToParticleTemplate, _mainType, _subType, _particleTemplate)

class OnExplodeImmediatelySpawnParticles : public OnActionBase {
  bool OnAction(const BallActionData& data) override {
    auto ball = AttachedBall();
    bool isChained = InteractionManager::IsAnyInteractionRunning("BoosterExplosion") && !data.isFromUserInput;
    if (isChained && !ball->isDestroyed) return false;
    auto effect = EffectOf(ball->SubType);
    ShowBriefly(effect, object->Position());
    return bool(effect);
  }
  Template EffectOf(const std::string& subType) const {
    for (auto& entry : ExplodeSpawnParticles)
      if (entry._subType.empty() || entry._subType == subType) return entry._particleTemplate;
    return {};
  }

 public:
  std::vector<SubTypeToParticleTemplate> ExplodeSpawnParticles;
};
DESCRIBE(OnExplodeImmediatelySpawnParticles, ExplodeSpawnParticles)
