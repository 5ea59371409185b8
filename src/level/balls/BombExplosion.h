// A circle that grows in steps and pops what it reaches.
#pragma once
#include "level/balls/ExplosionAreas.h"
#include "level/balls/SpreadingExplosion.h"

class BombExplosion : public SpreadingExplosion {
 public:
  void StartExplosion() { Run(Grow()); }

  BombBallExplosionAreaProperties Area;
  int WaitForFramesBetweenEachAreaGrowth = 1;  // fixed steps

 private:
  Routine Grow();
};
