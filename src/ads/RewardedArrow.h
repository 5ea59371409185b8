// The marker that sweeps to and fro over a row of multipliers until the player stops it.
#pragma once
#include "engine/Tween.h"

class RewardedStarCount : public Component {  // on each box of the row
 public:
  float starCount = 1;  // the multiplier, which its text shows

 private:
  void OnAwake() override;
};

class RewardedArrow : public Component {
 public:
  float rewardedStarCount = 1;  // of the box that it is over
  Ref<Object> Row;              // the boxes, from left to right; it turns round at the ends
  void Sweep();
  void Stop() { movement.Stop(); }

 private:
  void OnUpdate() override;
  void OnDisabled() override;
  Tween movement;
};
