/*
 * Turns the hand to the next of four angles at each slow update, the shorter way round.
 */
#include "foundation/time/ClockHandAnimation.h"

DESCRIBE(ClockHandAnimation, movementDuration, ease)

void ClockHandAnimation::SlowLateUpdate() {
  constexpr float angles[]{90, 0, -90, -180};
  quarter = (quarter + 1) % int(std::size(angles));
  float now = object->LocalRotation();
  // From -180 to 90 the difference of 270 becomes -90, so the hand goes on in the same direction.
  float shortest = std::remainder(angles[quarter] - now, 360.0f);
  Tween::Turn(object, now + shortest, movementDuration).Ease(ease);
}
