// A crop field beside the road. It belongs to the levels that end with its highest one.
#pragma once
#include "engine/Component.h"

class FieldManager : public Component {
 public:
  int highestLevel = 0;
  int BoundLevelCount = 0;

  int LowestLevel() const { return highestLevel - BoundLevelCount + 1; }
};
