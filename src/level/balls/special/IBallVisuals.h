// Balls whose pictures lie below one object, which merges and idle movements can move apart from the ball.
#pragma once
#include "engine/Object.h"

class IBallVisuals {
 public:
  virtual ~IBallVisuals() = default;
  virtual bool TryGetVisualObj(Ref<Object>& visuals) const = 0;  // false if it has none
};
