// How disco balls go off, alone or merged: they dance, send a light to each ball of their colour, one after the other,
// and when all have arrived, all of them act together.
#pragma once
#include "level/balls/projectiles/FlyStraightToTargetBall.h"
#include "level/balls/special/SpecialExplosion.h"

class DiscoExplosion : public SpecialExplosion {
 public:
  int MaxAmountOfBallsToExplode = 0;   // so many lights at most
  float ParticleSpawnWaitTime = 0.1f;  // seconds from light to light

 protected:
  DiscoExplosion(std::string group, std::string flightGroup)
      : SpecialExplosion({std::move(group), "BoosterExplosion", "Game"}), flightGroup(std::move(flightGroup)) {}

  virtual Ref<FlyStraightToTargetBall> SendLight(int number) = 0;  // the first is 0
  virtual Routine Finish() = 0;                                    // all have arrived
  void Release();                                                  // their balls explode

 private:
  Routine GoOff(BallActionData data) override;
  bool ShowsWaitFor(const BallActionData&) const override { return true; }
  void OnDestroyed() override;  // no light stays behind
  int CountLights() const;

  std::string flightGroup;  // of interactions, while lights are on their way
  std::vector<Ref<FlyStraightToTargetBall>> lights;
};
