// A part of a level in which the special balls that it begins with don't come. Its object is its middle.
#pragma once
#include "level/core/EditableBehaviour.h"

class MenuPlayBoosterSpawnRestrictedArea : public EditableBehaviour {
 public:
  Area Bounds() const;
  float sizeX = 5, sizeY = 5;
};
