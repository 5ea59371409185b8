// Turns a clock's hand by a quarter, once a second. Nothing uses it today.
#pragma once
#include "engine/Tween.h"
#include "foundation/common/SlowBehaviour.h"

class ClockHandAnimation : public SlowBehaviour {
 public:
  float movementDuration = 0.1f;
  ::Ease ease = Ease::Linear;

 private:
  void SlowLateUpdate() override;
  int quarter = 0;
};
