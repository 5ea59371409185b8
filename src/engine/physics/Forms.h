// Turns what colliders say of their form into shapes of the simulation, in the space of the collider's body. Wrong
// sizes become harmless here.
#pragma once
#include <box2d/box2d.h>

#include "engine/Math.h"

struct Placement {  // in the space of the body, or in the world
  Vector2 position, scale{1, 1};
  float rotation = 0;
};

class Forms {
 public:
  Forms(const Placement& placement, Vector2 offset) : placement(placement), offset(offset) {}
  void Circle(Vector2 center, float radius);
  void Polygon(std::vector<Vector2> outline);
  void Line(std::vector<Vector2> points, bool isClosed, float radius = 0);

  using Shapes = std::vector<std::unique_ptr<b2Shape>>;
  Shapes shapes;        // for questions and areas; these also collide, unless there are
  Shapes walls;         // for colliding only
  bool isSound = true;  // false: something had to be replaced or left out

 private:
  Vector2 Place(Vector2 point) const {
    return placement.position + ((point + offset) * placement.scale).Turned(placement.rotation);
  }
  Placement placement;
  Vector2 offset;
};

// Numbers the simulation can bear: it fails on others.
inline constexpr float farthest = 1e5f;
inline bool IsSound(float value) { return std::abs(value) <= farthest; }  // false for NaN too
inline bool IsSound(Vector2 v) { return IsSound(v.x) && IsSound(v.y); }
inline b2Vec2 ToBox(Vector2 v) { return {v.x, v.y}; }
inline Vector2 FromBox(b2Vec2 v) { return {v.x, v.y}; }
