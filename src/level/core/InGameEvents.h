// Happenings of a level that the daily event may count, under the names of its types, such as "Rocket" or
// "ballColorRed". It listens here, and knows itself when they count.
#pragma once
#include "engine/Event.h"
#include "engine/Math.h"

struct InGameEvents {
  static inline Event<void(std::string type, Vector2 position)> Happened;
};
