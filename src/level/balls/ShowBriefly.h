// An effect in the field that is over soon and then goes.
#pragma once
#include "engine/Content.h"

inline void ShowBriefly(Template effect, Vector2 position, float seconds = 1) {
  if (effect) effect.Create(position)->Destroy(seconds);
}
