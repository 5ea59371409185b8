// Balls that two others have merged into.
#pragma once
#include "engine/Math.h"

class IOnMergeSpecialBall {
 public:
  virtual ~IOnMergeSpecialBall() = default;
  virtual void OnMerge(Vector2 newSize) = 0;  // it has just come; the size is that of the larger ball
};
