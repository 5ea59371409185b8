// A place, a measure or three angles as level files write them. Play happens in x and y.
#pragma once
#include "engine/Math.h"

struct Vector3 {
  constexpr Vector3() = default;
  constexpr Vector3(float x, float y, float z) : x(x), y(y), z(z) {}
  constexpr Vector3(Vector2 flat, float z = 0) : x(flat.x), y(flat.y), z(z) {}
  constexpr operator Vector2() const { return {x, y}; }
  friend bool operator==(const Vector3&, const Vector3&) = default;

  float x = 0, y = 0, z = 0;
};
