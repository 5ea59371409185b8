// A damaged or made-up level file can place things so far away that the game would never be done with them.
#pragma once
#include "engine/Log.h"
#include "engine/Math.h"

inline void AllowPlace(Vector2 place) {
  constexpr float farthest = 1000;  // metres; no level reaches that far
  float away = place.Length();
  if (!(away <= farthest)) throw std::runtime_error(Format("a place {0} metres away can't be loaded", away));
}
