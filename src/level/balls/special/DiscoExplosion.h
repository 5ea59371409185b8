// How disco balls go off, alone or merged: they dance, send out their lights, and when all have arrived, all of them
// act together.
#pragma once
#include "level/balls/special/DiscoLights.h"
#include "level/balls/special/SpecialExplosion.h"

class DiscoExplosion : public SpecialExplosion, public DiscoLights {
 protected:
  DiscoExplosion(std::string group, std::string flightGroup)
      : SpecialExplosion({std::move(group), "BoosterExplosion", "Game"}), flightGroup(std::move(flightGroup)) {}

  virtual Routine Finish() = 0;  // all have arrived

 private:
  Routine GoOff(BallActionData data) override;
  bool ShowsWaitFor(const BallActionData&) const override { return true; }
  void OnDestroyed() override { DestroyLights(); }

  std::string flightGroup;
};
