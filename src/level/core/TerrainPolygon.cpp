/*
 * Sorts the edges of an outline into rows by height, then tells whether a point is inside by
 * flipping a flag for each edge that passes to its right.
 */
#include "level/core/TerrainPolygon.h"

TerrainPolygon::TerrainPolygon(const std::vector<Vector2>& corners) : rows(rowCount) {
  if (corners.size() < 3) return;
  auto [lowest, highest] = std::ranges::minmax(corners, {}, &Vector2::y);
  bottom = lowest.y, top = highest.y;
  // The lower limit keeps RowOf from dividing by 0 when all corners are at one height.
  rowHeight = std::max((top - bottom) / rowCount, 1e-3f);
  Vector2 from = corners.back();
  for (Vector2 to : corners) {
    auto [low, high] = std::minmax(from.y, to.y);
    for (int row = RowOf(low); row <= RowOf(high); ++row) rows[row].push_back({from, to});
    from = to;
  }
}

// Counts the edges to the right of the point.
bool TerrainPolygon::Has(Vector2 point) const {
  if (!(point.y >= bottom && point.y < top)) return false;
  bool isInside = false;
  for (auto& [from, to] : rows[RowOf(point.y)]) {
    if ((from.y > point.y) == (to.y > point.y)) continue;
    float part = (point.y - from.y) / (to.y - from.y);
    if (point.x < Mix(from.x, to.x, part)) isInside = !isInside;
  }
  return isInside;
}
