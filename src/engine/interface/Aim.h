// Where a finger should tap to hit an object: for scenarios and tests.
#pragma once
#include "engine/Component.h"

struct Aim {
  Vector2 at;             // on the screen
  bool isSeen = false;    // active, and on the screen
  Ref<Object> coveredBy;  // what would take the touch in its place, if anything
  bool Hits() const { return isSeen && !coveredBy; }
};
Aim AimAt(Ref<Object> object);
