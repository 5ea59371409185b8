// Two bombs in one clear a larger circle. When the player sets them off, they swell first.
#include "app/audio/AudioManager.h"
#include "engine/Animator.h"
#include "level/balls/special/SpecialExplosion.h"

// Holds the ball, lets it swell if the player set it off, then shows the effect and sends out the
// circle. Set off in another way, or without an animator, it explodes at once.
class OnExplodeBombBombBall : public SpecialExplosion {
 public:
  OnExplodeBombBombBall() : SpecialExplosion({"Game", "BombBombExplosion", "BoosterExplosion"}) {}

  Template BombExplosion, BombBombExplosionParticle;
  BombBombBallExplosionAreaProperties ExplosionAreaProperties;
  Ref<Animator> animator;  // plays "Explode"

 private:
  Routine GoOff(BallActionData data) override {
    AttachedBall()->Hold(BallHold::Explosion);
    if (data.isFromUserInput && animator) {
      animator->Trigger("Explode");
      // The trigger takes effect when the animator next updates, so the clip's length is read a
      // frame later.
      co_await EndOfFrame();
      co_await Seconds(animator->ClipLength());
    }
    ShowEffect(BombBombExplosionParticle);
    AudioManager::Instance->PlaySound(GameAudioNames::BombExplosion);
    EndInteraction("BombBombExplosion");
    EndInteraction("BoosterExplosion");
    SendCircle(BombExplosion, ExplosionAreaProperties);
  }
};
DESCRIBE(OnExplodeBombBombBall, BombExplosion, BombBombExplosionParticle, ExplosionAreaProperties, animator)
