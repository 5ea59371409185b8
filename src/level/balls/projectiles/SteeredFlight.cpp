/*
 * Turns a velocity towards its target by a limited angle that grows with each call.
 */
#include "level/balls/projectiles/SteeredFlight.h"

Vector2 SteeredFlight::Steer(Vector2 velocity, Vector2 towards, float seconds) {
  // At the initial 1 radian a second, a step of 0.02 seconds allows about 1.15 degrees; after one
  // second of flight the rate is 36.
  float most = CurrentAngleDeltaAmount * degreesPerRadian * seconds;
  CurrentAngleDeltaAmount += AngularSpeedMultiplier * seconds;
  // Takes the shorter way round: a difference of 350 degrees becomes -10.
  float wanted = std::remainder(towards.Angle() - velocity.Angle(), 360.0f);
  return velocity.Turned(std::clamp(wanted, -most, most));
}
