// How projectiles curve towards their target: slowly at first, then ever more sharply, so that they always arrive.
#pragma once
#include "engine/Math.h"

struct SteeredFlight {
  float CurrentAngleDeltaAmount = 1;  // radians a second by which it can turn now
  float AngularSpeedMultiplier = 35;  // how much that grows in a second

  // The velocity after so many seconds, as fast as before.
  Vector2 Steer(Vector2 velocity, Vector2 towards, float seconds);
};
