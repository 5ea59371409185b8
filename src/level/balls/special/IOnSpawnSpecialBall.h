// Special balls that appear with a movement of their own, the larger the more balls made them.
#pragma once
#include "engine/Math.h"

class IOnSpawnSpecialBall {
 public:
  virtual ~IOnSpawnSpecialBall() = default;
  virtual void OnSpawn(Vector2 scale) = 0;
};
