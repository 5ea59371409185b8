/*
 * Works out angles, a sideways middle point and key slopes for curved flights.
 */
#include "app/flyins/BentPath.h"

#include "engine/Time.h"

float AngleBetween(Vector2 a, Vector2 b) {
  float lengths = a.Length() * b.Length();
  if (lengths < 1e-15f) return 0;
  return std::acos(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * degreesPerRadian;
}

float MiddleOfBentPath(Vector2 from, Vector2 to, Vector2 swing) {
  float bend = Distance(from, to) * swing.Turned(AngleBetween(to, from)).x;
  return Random::Chance(0.5f) ? -bend : bend;
}

void Smooth(Curve& curve, std::size_t i, float weight) {
  auto& keys = curve.Keys;
  auto slope = [&](std::size_t from) {
    float time = keys[from + 1].time - keys[from].time;
    return time > 0 ? (keys[from + 1].value - keys[from].value) / time : 0;
  };
  // An end key has one neighbour, so both slopes are the same and the weight changes nothing. The
  // curve needs two keys or more.
  float before = slope(i > 0 ? i - 1 : 0), after = slope(i + 1 < keys.size() ? i : i - 1);
  // With slopes 2 before and 4 after, weight 0 gives 3 and weight 1 gives 2.
  keys[i].in = keys[i].out = Mix(after, before, (1 + weight) / 2);
}
