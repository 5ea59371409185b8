// Special balls that find a place in sight by themselves.
#pragma once
#include "engine/Math.h"

class IOnSpecialBallStuck {
 public:
  virtual ~IOnSpecialBallStuck() = default;
  virtual void CheckVisibilityAndFindPlace() = 0;
  virtual void StartMoveToPlaceWithAnimation(Vector2 target, float waitTime) = 0;  // whether they are in sight or not
};
