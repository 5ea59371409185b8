// A bomb clears a circle around it.
#pragma once
#include "level/balls/special/SpecialExplosion.h"

class OnExplodeBombBall : public SpecialExplosion {
 public:
  OnExplodeBombBall() : SpecialExplosion({"Game", "BombExplosion", "BoosterExplosion"}) {}
  void SetExplosionAreaProperties(const BombBallExplosionAreaProperties& area) { ExplosionAreaProperties = area; }

  Template BombExplosion;
  Template BombExplosionParticle, BombExplosionReducedParticle;  // the second when a disco ball has set it off
  BombBallExplosionAreaProperties ExplosionAreaProperties;

 private:
  Routine GoOff(BallActionData data) override;
};
