// What is seen at the very moment at which a ball explodes: an effect for each of its sub types.
#include "level/core/InteractionManager.h"
#include "level/core/OnActionBase.h"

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
    if (!effect) return false;
    effect.Create(object->Position())->Destroy(secondsToLive);
    return true;
  }
  Template EffectOf(const std::string& subType) const {
    for (auto& entry : ExplodeSpawnParticles)
      if (entry._subType.empty() || entry._subType == subType) return entry._particleTemplate;
    return {};
  }
  static constexpr float secondsToLive = 2;

 public:
  std::vector<SubTypeToParticleTemplate> ExplodeSpawnParticles;
};
DESCRIBE(OnExplodeImmediatelySpawnParticles, ExplodeSpawnParticles)
