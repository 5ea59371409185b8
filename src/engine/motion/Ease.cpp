/*
 * Turns the part of the time that has passed, from 0 to 1, into the part of the way. Out forms
 * mostly mirror an In form in both time and value, and InOut forms join two halves. Back and
 * elastic eases leave the range from 0 to 1 on their way, so users must bear such values.
 */
#include "engine/Tween.h"

static constexpr float pi = 3.14159265f;

static float OutBounce(float t) {  // four arcs, each lower than the last
  constexpr float steepness = 7.5625f, width = 2.75f;
  struct Arc {
    float end, middle, low;
  };
  // At t = 0.5 the second arc holds: 0.5 - 1.5 / 2.75 is about -0.045, which gives 0.0156 + 0.75,
  // about 0.766.
  for (auto arc : {Arc{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}}) {
    if (t >= arc.end / width) continue;
    t -= arc.middle / width;
    return steepness * t * t + arc.low;
  }
  t -= 2.625f / width;
  return steepness * t * t + 0.984375f;
}

static float OutElastic(float t) {
  // The formula would end at about 1.0005 instead of 1.
  if (t <= 0 || t >= 1) return t;
  return std::pow(2.0f, -10 * t) * std::sin((t * 10 - 0.75f) * 2 * pi / 3) + 1;
}

// Below zero until t reaches overshoot / (overshoot + 1), here about 0.63.
static float InBack(float t, float overshoot = 1.70158f) { return t * t * ((overshoot + 1) * t - overshoot); }

// Both ways at half the size, one after the other.
template <class In> static float InOut(float t, In in) { return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2; }

float EaseAt(Ease ease, float t) {
  auto square = [](float u) { return u * u; };
  auto cube = [](float u) { return u * u * u; };
  switch (ease) {
    case Ease::Linear:
      return t;
    case Ease::InSine:
      return 1 - std::cos(t * pi / 2);
    case Ease::OutSine:
      return std::sin(t * pi / 2);
    case Ease::InOutSine:
      return (1 - std::cos(t * pi)) / 2;
    case Ease::InQuad:
      return square(t);
    case Ease::OutQuad:
      return 1 - square(1 - t);
    case Ease::InOutQuad:
      // At 0.75 this gives 1 - square(0.5) / 2 = 0.875.
      return InOut(t, square);
    case Ease::InCubic:
      return cube(t);
    case Ease::OutCubic:
      return 1 - cube(1 - t);
    case Ease::InOutCubic:
      return InOut(t, cube);
    case Ease::InBack:
      return InBack(t);
    case Ease::OutBack:
      return 1 - InBack(1 - t);
    case Ease::InOutBack:
      // InOut halves the swing, so a larger overshoot is needed to still reach a tenth beyond the
      // ends.
      return InOut(t, [](float u) { return InBack(u, 2.5949095f); });
    case Ease::InBounce:
      return 1 - OutBounce(1 - t);
    case Ease::OutBounce:
      return OutBounce(t);
    case Ease::InElastic:
      return 1 - OutElastic(1 - t);
    case Ease::OutElastic:
      return OutElastic(t);
  }
  return t;
}
