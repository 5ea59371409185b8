/*
 * Sinks a pressed object towards PressedScale, springs it back past its size at rest, and shows
 * one of two objects by a toggle's state. OnUpdate works out a factor from the time since the
 * press last changed, and SetSunk multiplies it into atRest, so a factor of 1 means rest.
 */
#include "engine/Interface.h"
#include "engine/Tween.h"
#include "engine/world/World.h"

DESCRIBE(Button, PressedScale, Sound)
DESCRIBE(Toggle, IsOn, ShownWhenOn, ShownWhenOff, Changed, Set)

// --- how it sinks and springs back
static constexpr float sinking = 0.06f, rising = 0.18f, overshoot = 1.05f;

// From 0.9 it climbs to 1.05 in 0.099 seconds, then falls to exactly 1 at 0.18, which OnUpdate
// needs to come to rest.
static float RisingAt(float from, float seconds) {  // over its size at rest, then back to it
  float top = rising * 0.55f;
  if (seconds >= rising) return 1;
  if (seconds < top) return Mix(from, overshoot, EaseAt(Ease::OutSine, seconds / top));
  return Mix(overshoot, 1.0f, (seconds - top) / (rising - top));
}

void Button::OnUpdate() {
  if (IsPressed() != wasPressed) {
    // Halfway through a movement the scale is a sunk one and would spoil atRest.
    if (sunk == 1) atRest = object->LocalScale();
    wasPressed = IsPressed();
    before = sunk;
    moved = 0;
  } else if (!wasPressed && sunk == 1) {
    return;
  }
  moved += World::Now().realDelta;
  SetSunk(wasPressed ? Mix(before, PressedScale, std::min(moved / sinking, 1.0f)) : RisingAt(before, moved));
}

void Button::SetSunk(float scale) {
  if (object->LocalScale() == atRest * sunk) {
    sunk = scale;
    object->SetLocalScale(atRest * sunk);
  } else {  // something else gives it a size now
    sunk = before = 1;
    wasPressed = false;
  }
}

void Button::OnDisabled() {
  if (sunk != 1) SetSunk(1);
  wasPressed = false;
}

// --- toggles
void Toggle::OnEnabled() { Show(); }
void Toggle::Show() {
  if (ShownWhenOn) ShownWhenOn->SetActive(IsOn);
  if (ShownWhenOff) ShownWhenOff->SetActive(!IsOn);
}
void Toggle::OnClicked() {
  Button::OnClicked();
  Set(!IsOn);
}
void Toggle::Set(bool isOn) {
  if (std::exchange(IsOn, isOn) == isOn) return;
  Show();
  Changed.Raise(isOn);
}
