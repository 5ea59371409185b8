// The base of components that need an update less often than each frame: timers, listeners, texts that count down.
#pragma once
#include "engine/Component.h"

class SlowBehaviour : public Component {
 public:
  float updatePeriod = 1;  // seconds of game time; the first update comes in the first frame

 protected:
  virtual void SlowUpdate() {}
  virtual void SlowLateUpdate() {}  // in the same frame, after all updates

  void OnUpdate() override;
  void OnLateUpdate() override;

 private:
  float remaining = 0;
  bool isSlowLateDue = false;
};
