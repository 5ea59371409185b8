// How far single pieces of colliders are from each other.
#pragma once
#include <box2d/box2d.h>

struct Nearest {
  b2Vec2 point{0, 0};  // of the second, nearest to the first
  float distance = 0;  // below zero: so deep in each other
};
Nearest FindNearest(const b2Shape& a, const b2Transform& atA, const b2Shape& b, const b2Transform& atB);
