// The lights that disco balls send to the balls of their colour, one after the other. There they wait for each other.
#pragma once
#include "level/balls/projectiles/FlyStraightToTargetBall.h"

class DiscoLights {
 public:
  int MaxAmountOfBallsToExplode = 0;   // so many lights at most
  float ParticleSpawnWaitTime = 0.1f;  // seconds from light to light

 protected:
  virtual ~DiscoLights() = default;
  virtual Ref<FlyStraightToTargetBall> SendLight(int number) = 0;  // the first is 0
  // Until all have arrived, and a moment longer. The group of interactions runs while lights are on their way.
  static Routine SendLights(Ref<DiscoLights> sender, std::string colour, std::string flightGroup);
  void Release();  // their balls explode
  void DestroyLights();

 private:
  std::vector<Ref<FlyStraightToTargetBall>> lights;
};
