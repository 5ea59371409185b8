// Moves all tweens, then all animators.
#pragma once
#include "engine/Tween.h"

class Motion {
 public:
  void Move();                                              // by the time of this frame
  void WhenDone(const Tween& tween, Function<void()> job);  // also when it is stopped or its object goes
};
