/*
 * Keeps a value between Min and Max and shows it by a fill and a knob. Fingers and callers both go
 * through Set, which alone raises Changed; OnLateUpdate then draws whatever Value holds.
 */
#include "engine/Interface.h"
#include "engine/interface/Layout.h"

DESCRIBE(Slider, Value, Min, Max, IsWhole, Fill, Knob, Changed, Set)

void Slider::Set(float value) {
  if (IsWhole) value = std::round(value);
  // A Max below Min counts as Min, as clamp needs its bounds in order.
  value = std::clamp(value, Min, std::max(Min, Max));
  if (std::exchange(Value, value) != value) Changed.Raise(value);
}

void Slider::OnLateUpdate() {
  float part = Max > Min ? std::clamp((Value - Min) / (Max - Min), 0.0f, 1.0f) : 0;
  if (Fill) Fill->FillAmount = part;
  auto* frame = Layout::FrameOf(*object);
  if (!Knob || !frame) return;
  Area room = frame->Area();
  Knob->SetLocalPosition({Mix(room.min.x, room.max.x, part), Knob->LocalPosition().y});
}

void Slider::SetAt(Vector2 screen) {
  auto* frame = Layout::FrameOf(*object);
  if (!frame) return;
  Area room = frame->Area();
  // A finger beyond either end gives a value out of range, which Set clamps.
  if (room.Size().x > 0) Set(Mix(Min, Max, (ToLocal(screen).x - room.min.x) / room.Size().x));
}

// Along itself only, so that a list it lies in still scrolls.
bool Slider::CanDrag(Vector2 way) const { return std::abs(way.x) > std::abs(way.y); }
