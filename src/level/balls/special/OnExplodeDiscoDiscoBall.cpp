// Two disco balls in one dance, then clear the whole field.
#include "app/audio/AudioManager.h"
#include "foundation/common/Objects.h"
#include "level/balls/special/SpecialBall.h"
#include "level/balls/special/SpecialExplosion.h"

// Plays the start clip, the dance and the end clip in full, and only then shows the effect and
// sends out the circle. The ball itself outlasts its pictures, which are hidden while the circle
// grows.
class OnExplodeDiscoDiscoBall : public SpecialExplosion {
 public:
  OnExplodeDiscoDiscoBall() : SpecialExplosion({"DiscoDiscoExplosion", "BoosterExplosion", "Game"}) {}

  int loopCount = 1;  // how often they dance
  Template DiscoExplosion, _discoDiscoExplosionParticle;
  DiscoDiscoBallExplosionAreaProperties ExplosionAreaProperties;
  int WaitForFramesBetweenEachAreaGrowth = 1;  // fixed steps

 private:
  Routine GoOff(BallActionData) override {
    auto animator = Get<SpecialBall>()->GetAnimator();
    co_await PlayClip(animator, "ExplodeStart");
    AudioManager::Instance->PlaySound(GameAudioNames::DiscoDiscoExplodeSound);
    AttachedBall()->Hold(BallHold::Explosion);
    for (int i = 0; i < loopCount; ++i) co_await PlayClip(animator, "ExplodeLoop");
    co_await PlayClip(animator, "ExplodeEnd");

    ShowEffect(_discoDiscoExplosionParticle);
    // Both explosion interactions end before the circle starts; "Game" is not ended here.
    EndInteraction("DiscoDiscoExplosion");
    EndInteraction("BoosterExplosion");
    SendCircle(DiscoExplosion, ExplosionAreaProperties);
    Ref<Object> looks;
    // Only the pictures are switched off, because this coroutine still has to run on the ball.
    if (Get<SpecialBall>()->TryGetVisualObj(looks)) looks->SetActive(false);
    // With 2 fixed steps for each of 15 growths, the ball stays for 30 more steps.
    int steps = WaitForFramesBetweenEachAreaGrowth * ExplosionAreaProperties.AreaGrowthCount;
    for (int i = 0; i < steps; ++i) co_await NextFixedStep();
  }
};
DESCRIBE(OnExplodeDiscoDiscoBall, loopCount, DiscoExplosion, _discoDiscoExplosionParticle, ExplosionAreaProperties,
         WaitForFramesBetweenEachAreaGrowth)
