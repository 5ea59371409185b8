// Hands the balls of a tap to what explodes them.
#pragma once
#include "level/balls/BallBase.h"
#include "level/core/TickBase.h"

class TickExplodeGivenBalls : public TickBase {
 public:
  Routine Tick() override;
  Event<void(const std::vector<Ref<BallBase>>& balls)> ExplodeGivenBalls;  // the tapped one first
  std::vector<Ref<BallBase>> BallsToBeExploded;
};
