// A wheel of equal slices below a pin. Unturned it has its first slice on top, and the others follow clockwise.
//
//   co_await wheel->TurnTo(3);  // from then on slice 3 is under the pin
#pragma once
#include "engine/Component.h"
#include "engine/Tween.h"

class TurningWheel : public Component {
 public:
  Tween TurnTo(int slice);  // several times round, from where it is
  bool IsTurning() const { return turning.IsPlaying(); }
  int SliceUnderPin() const;
  void ShowWon();  // darkens all slices but the one under the pin, until it turns again

  Ref<Object> Slice(int index) const { return Slices->Child(index); }
  int SliceCount() const { return Slices->ChildCount(); }
  float SliceAngle() const { return 360.0f / float(SliceCount()); }

 private:
  Ref<Object> Slices;       // its children are the slices
  Ref<Object> Won;          // lies over them, with a gap on top
  float _spinDuration = 4;  // seconds
  int _spinCount = 5;       // full turns
  Tween turning;
};
