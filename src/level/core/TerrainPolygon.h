// The outline of a piece of terrain in the world. It is cut into rows, so that a point is compared only with the few
// edges at its height: a level asks for every ball in every frame.
#pragma once
#include <vector>

#include "engine/Math.h"

class TerrainPolygon {
 public:
  explicit TerrainPolygon(const std::vector<Vector2>& corners);
  bool Has(Vector2 point) const;

 private:
  struct Edge {
    Vector2 from, to;
  };
  static constexpr int rowCount = 100;
  int RowOf(float y) const { return std::clamp(int((y - bottom) / rowHeight), 0, rowCount - 1); }

  float bottom = 0, top = 0, rowHeight = 1;
  std::vector<std::vector<Edge>> rows;
};
