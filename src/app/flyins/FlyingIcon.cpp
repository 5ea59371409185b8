/*
 * Moves one picture along curves for x, y and size that SetOff lays out over a time from 0 to 1.
 * Size is read in SetOff, so a starting size has to be set before it.
 */
#include "app/flyins/FlyingIcon.h"

#include "app/flyins/BentPath.h"
#include "engine/Drawing.h"
#include "engine/Time.h"

static constexpr float speedGain = 0.1f;  // a frame

FlyingIcon::FlyingIcon(Template made, Sprite picture, Vector2 start) : icon(made.Create(start)) {
  icon->Get<Picture>()->Sprite = picture;
}

void FlyingIcon::SetOff(Vector2 from, Vector2 to, Curve::Key bend, float endSize) {
  x.Keys = {{0, from.x}, bend, {1, to.x}};
  std::ranges::sort(x.Keys, {}, &Curve::Key::time);
  Smooth(x, 0, 0.25f);
  Smooth(x, 1, 1);
  Smooth(x, 2, 0.25f);
  y.Keys = {{0, from.y}, {1, to.y}};
  size.Keys = {{0, Size()}, {1, endSize}};
  time = speed = 0;
}

void FlyingIcon::Step() {
  // Placing comes before the time moves on, so the icon still stands short of its end when
  // IsUnderWay turns false. A last Place puts it there.
  Place();
  time += Time::Delta() * speed;
  speed += speedGain;
}

void FlyingIcon::Place() {
  float part = std::min(time, 1.0f);
  icon->SetPosition({x.At(part), y.At(part)});
  if (isResized) SetSize(size.At(part));
}
