// A circle that grows in steps and pops what it reaches.
#pragma once
#include "level/balls/special/BoosterSearch.h"
#include "level/balls/special/ISpecialMergeMainAndSubTypes.h"
#include "level/balls/special/SpreadingExplosion.h"

class BombExplosion : public SpreadingExplosion {
 public:
  void StartExplosion() { Run(Grow()); }

  BombBallExplosionAreaProperties Area;
  int WaitForFramesBetweenEachAreaGrowth = 1;  // fixed steps

 private:
  Routine Grow();
};

// One from where the search begins. Of the special balls in its reach one goes off.
void SendCircle(Template explosion, const MainAndSubType& kind, BoosterSearch search,
                const BombBallExplosionAreaProperties& area);
