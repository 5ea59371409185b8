// What the stars of a won level fly into before the buttons of its window come: something in that window.
#pragma once
#include "engine/Component.h"

class IStarBank {
 public:
  virtual bool PiggyWillOpen() const = 0;                                  // it takes part; else it is never called
  virtual Running PiggyStarCollector(std::vector<Ref<Object>> stars) = 0;  // the window's three, lit or not

 protected:
  ~IStarBank() = default;
};
