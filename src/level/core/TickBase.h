// A step of a level. Which steps a level runs, and in which order, its lists say.
#pragma once
#include "engine/Component.h"

class ITick {
 public:
  virtual ~ITick() = default;
  virtual bool willWait() const = 0;  // the next step begins only when this one is over
  virtual Routine Tick() = 0;
  virtual std::string DebugInfo() const = 0;
  virtual void InitTick() = 0;  // once, before the level begins
};

class TickBase : public Component, public ITick {
 public:
  bool willWait() const override { return true; }
  std::string DebugInfo() const override { return object->Name; }
  void InitTick() override {}
};
