// A rocket or cross rocket sends a flying rocket into each of its directions.
#pragma once
#include "level/balls/special/SpecialExplosion.h"

class OnExplodeRocketBall : public SpecialExplosion {
 public:
  OnExplodeRocketBall() : SpecialExplosion({"RocketExplosion", "BoosterExplosion", "Game"}) {}
  // Only the width, speed and time of its path.
  void SetExplosionAreaProperties(const RocketBallExplosionAreaProperties& area);

  std::vector<float> RotationsOfRocketsToSend;  // degrees, from the ball's own
  Template RocketFlyTemplate;
  RocketBallExplosionAreaProperties ExplosionAreaProperties;

 private:
  Routine GoOff(BallActionData data) override;
  BoosterSearch SearchPaths();
};
class OnExplodeCrossRocketBall : public OnExplodeRocketBall {};
