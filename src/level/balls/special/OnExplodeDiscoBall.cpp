// A disco ball pops the balls of its colour.
#include "foundation/common/Objects.h"
#include "level/balls/projectiles/FlyToTargetBallAndExplodeBall.h"
#include "level/balls/special/DiscoExplosion.h"
#include "level/balls/special/SpecialBall.h"

// Supplies the lights and the ending for DiscoExplosion: each light flies to a ball of this one's
// colour, and Finish pops the targets, ends the interactions and plays the last clip.
class OnExplodeDiscoBall : public DiscoExplosion {
 public:
  OnExplodeDiscoBall() : DiscoExplosion("DiscoExplosion", "DiscoFlyParticle") {}
  bool PopsOneByOne = false;  // as its lights arrive; or else all together

 private:
  Ref<FlyStraightToTargetBall> SendLight(int) override {
    auto ball = Get<SpecialBall>();
    auto light = ball->DiscoFlyParticleTemplate.Create<FlyToTargetBallAndExplodeBall>(object->Position());
    light->SetData(ball->MainType, ball->SubType);
    // Set before the flight starts, so that the light knows what to do on arrival.
    light->PopsOnArrival = PopsOneByOne;
    light->StartFlight();
    return light;
  }

  Routine Finish() override {
    // When they pop one by one, the lights have already done this themselves.
    if (!PopsOneByOne) Release();
    for (auto group : {"DiscoExplosion", "BoosterExplosion", "Game"}) EndInteraction(group);
    co_await PlayClip(Get<SpecialBall>()->GetAnimator(), "ExplodeEnd");
  }
};
DESCRIBE(OnExplodeDiscoBall, PopsOneByOne)
