// What journeys are given that only the game knows: the engine raises it before the first scene.
#pragma once
#include "engine/Event.h"

class Given {
 public:
  static inline Event<void(int level)> Level;  // the player has won it, and nothing waits on the map
};
