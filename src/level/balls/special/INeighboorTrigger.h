// Balls with an area that finds what touches them. Merges switch it off.
#pragma once
#include "engine/Physics.h"

class INeighboorTrigger {
 public:
  virtual ~INeighboorTrigger() = default;
  virtual bool TryGetNeighboorTrigger(Ref<Collider>& trigger) const = 0;  // false if it has none
};
