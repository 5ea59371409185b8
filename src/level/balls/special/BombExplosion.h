// A circle that grows in steps and pops what it reaches.
#pragma once
#include "level/balls/special/ExplosionAreas.h"
#include "level/balls/special/SpreadingExplosion.h"

class BombExplosion : public SpreadingExplosion {
 public:
  void StartExplosion() { Run(Grow()); }

  BombBallExplosionAreaProperties Area;
  int WaitForFramesBetweenEachAreaGrowth = 1;  // fixed steps

 private:
  Routine Grow();
};
