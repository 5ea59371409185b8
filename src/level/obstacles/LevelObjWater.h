// Water in a level, which rises with the balloons that burst.
#pragma once
#include "level/obstacles/BaseLevelObject.h"

class LevelObjWater : public BaseLevelObject {
 public:
  virtual void IncreaseWaterAmount(int amount) = 0;  // in balloons
};
