// A disco ball pops the balls of its colour.
#include "foundation/common/Objects.h"
#include "level/balls/projectiles/FlyToTargetBallAndExplodeBall.h"
#include "level/balls/special/DiscoExplosion.h"
#include "level/balls/special/SpecialBall.h"

class OnExplodeDiscoBall : public DiscoExplosion {
 public:
  OnExplodeDiscoBall() : DiscoExplosion("DiscoExplosion", "DiscoFlyParticle") {}

 private:
  Ref<FlyStraightToTargetBall> SendLight(int) override {
    auto ball = Get<SpecialBall>();
    auto light = ball->DiscoFlyParticleTemplate.Create<FlyToTargetBallAndExplodeBall>(object->Position());
    light->SetData(ball->MainType, ball->SubType);
    light->StartFlight();
    return light;
  }

  Routine Finish() override {
    Release();
    for (auto group : {"DiscoExplosion", "BoosterExplosion", "Game"}) EndInteraction(group);
    co_await PlayClip(Get<SpecialBall>()->GetAnimator(), "ExplodeEnd");
  }
};
DESCRIBE(OnExplodeDiscoBall)
