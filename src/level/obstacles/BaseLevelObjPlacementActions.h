// What the level editor does when an object of a kind is placed. Kinds that need more than a name derive from this.
// Nothing uses it today.
#pragma once
#include "level/obstacles/BaseLevelObject.h"

class BaseLevelObjPlacementActions : public Component {
 public:
  virtual void InputActions() = 0;
  virtual void ApplyActions(Ref<BaseLevelObject> placed) = 0;
  virtual void SetLevelObjName(Ref<BaseLevelObject> placed);  // one that isn't taken yet; makes the object known
};
