// TNT swells, then clears a circle around it. Neighbours light it only when the player has popped them.
#include "app/audio/AudioManager.h"
#include "foundation/common/TweenSequence.h"
#include "level/balls/OnGetAffectedExplodeBall.h"
#include "level/balls/special/SpecialExplosion.h"

class OnExplodeTNTBall : public SpecialExplosion {
 public:
  OnExplodeTNTBall() : SpecialExplosion({"Game", "BoosterExplosion"}) {}

  Template BombExplosion, TNTExplosionParticle;
  BombBallExplosionAreaProperties ExplosionAreaProperties;
  Ref<TweenSequence> tweenSequence;  // its first movement comes before the bang

 private:
  float UsualWait() const override { return 0; }
  // With 0 here Explode never adds a second wait: a hit that asks for 0.3 seconds gets just these
  // 0.3.
  float ShownWait() const override { return 0; }
  bool ShowsWaitFor(const BallActionData&) const override { return true; }
  // Explode waits for the seconds returned here before it calls GoOff. Without a sequence that is
  // 0, and the bang follows at once.
  float BuildUp() override { return tweenSequence ? tweenSequence->StartSequence(0) : 0; }

  Routine GoOff(BallActionData) override {
    AudioManager::Instance->PlaySound(Random::Chance(0.5f) ? GameAudioNames::TNTExplosion1
                                                           : GameAudioNames::TNTExplosion2);
    // Ended before the circle is sent: while boosters take turns, a running interaction of this
    // group makes SpecialExplosion::OnAction refuse hits that aren't the player's.
    EndInteraction("BoosterExplosion");
    SendCircle(BombExplosion, ExplosionAreaProperties);
    ShowEffect(TNTExplosionParticle);
    co_return;
  }
};
DESCRIBE(OnExplodeTNTBall, BombExplosion, TNTExplosionParticle, ExplosionAreaProperties, tweenSequence)

class OnGetAffectedExplodeTNTBall : public OnGetAffectedExplodeBall {
  bool OnAction(const BallActionData& data) override {
    // A hit that isn't the player's returns true here without reaching the base class.
    return !data.isFromUserInput || OnGetAffectedExplodeBall::OnAction(data);
  }
};
DESCRIBE(OnGetAffectedExplodeTNTBall)
