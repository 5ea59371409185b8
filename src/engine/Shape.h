// Outlines through points: terrain, walls, glass, chains, roads.
#pragma once
#include "engine/Drawing.h"

// Smooth where a point has handles, a corner where it has none. What it looks like is its material's matter. Terrain
// keeps the same look for the same points, wherever and whenever it is made.
class Shape : public Drawn {
 public:
  struct Point {
    Vector2 at{}, in{}, out{};  // handles are relative to the point
    float height = 1;           // of the edge there, times the material's own
  };
  std::vector<Point> Points;
  bool IsClosed = true;
  bool IsFilled = true;                  // off, or open: only a line
  std::string Material;                  // "farm" is content/art/terrain/farm.json; none: plain Color
  std::vector<Vector2> Outline() const;  // as drawn and as colliders take it: counter-clockwise if closed
  void Rebuild();                        // after changing points in play

 private:
  void Draw(Painter& painter) override;
  std::shared_ptr<const struct ShapeMesh> mesh;
  int tiles = 0;  // along its line
};
