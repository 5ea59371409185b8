/*
 * Turns a wheel to a slice and tells from its rotation which one is under the pin.
 */
#include "liveops/events/wheel/TurningWheel.h"

DESCRIBE(TurningWheel, Slices, Won, _spinDuration, _spinCount, IsTurning, SliceUnderPin, ShowWon)

Tween TurningWheel::TurnTo(int slice) {
  Won->SetActive(false);
  turning.Stop();
  float turns = std::floor(object->LocalRotation() / 360) + float(_spinCount);
  // From 90 degrees, with 8 slices and 5 turns, slice 3 gives 5 * 360 + 135 = 1935, which
  // SliceUnderPin reads as 43 % 8 = 3.
  turning = Tween::Turn(object, turns * 360 + float(slice) * SliceAngle(), _spinDuration);
  return turning.Ease(Ease::InOutCubic);
}

int TurningWheel::SliceUnderPin() const {
  int slice = int(std::lround(object->LocalRotation() / SliceAngle())) % SliceCount();
  return slice < 0 ? slice + SliceCount() : slice;
}

void TurningWheel::ShowWon() {
  Won->SetLocalRotation(-float(SliceUnderPin()) * SliceAngle());
  Won->SetActive(true);
}
