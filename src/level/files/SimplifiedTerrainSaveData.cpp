/*
 * Turns a saved outline into the points of a Shape and back. CopyTo works out handles for smooth
 * points from their neighbours, and Of saves the finished handles.
 */
#include "level/files/SimplifiedTerrainSaveData.h"

#include "engine/Shape.h"

DESCRIBE(TerrainPoint, x, y, ControlType, PreviousHandle, NextHandle, EdgeHeight)
DESCRIBE(TerrainPath, Points, IsClosed)
DESCRIBE(SimplifiedTerrainSaveData, TerrainMaterial, TerrainType, Position, Rotation, Scale, PathData, FillMode,
         fillCollider)

static Vector2 PlaceOf(const TerrainPoint& point) { return {point.x, point.y}; }

// Along the line from the neighbour before to the one after, a third of the way to each.
static void SmoothOut(Shape::Point& point, Vector2 before, Vector2 after) {
  // With neighbours at (0, 0) and (18, 0) and the point at (9, 12), both distances are 15, so the
  // handles are (-5, 0) and (5, 0).
  Vector2 way = after - before;
  // Neighbours at the same place give no direction, and the division below would be by zero.
  if (way.Length() == 0) return;
  way = way * (1 / way.Length());
  point.in = way * (-Distance(before, point.at) / 3);
  point.out = way * (Distance(point.at, after) / 3);
}

void TerrainPath::CopyTo(Shape& shape) const {
  shape.IsClosed = IsClosed;
  shape.Points.clear();
  int count = int(Points.size());
  auto neighbour = [&](int i) {
    // A closed outline wraps around: of 4 points, -1 means 3 and 4 means 0. In an open one an end
    // is its own neighbour, so its outer handle has no length.
    return PlaceOf(Points[std::size_t(IsClosed ? (i + count) % count : std::clamp(i, 0, count - 1))]);
  };
  for (int i = 0; i < count; ++i) {
    auto& from = Points[std::size_t(i)];
    auto& point = shape.Points.emplace_back();
    point.at = PlaceOf(from);
    point.height = from.EdgeHeight;
    if (from.ControlType == TerrainPoint::Control::Smooth) SmoothOut(point, neighbour(i - 1), neighbour(i + 1));
    if (from.ControlType == TerrainPoint::Control::Handles) {
      point.in = from.PreviousHandle;
      point.out = from.NextHandle;
    }
  }
  // Comes last, when all points and handles are in place.
  shape.Rebuild();
}

// Every point is saved with Handles, even one that was Smooth or Corner, since the shape keeps
// only the resulting handles.
TerrainPath TerrainPath::Of(const Shape& shape) {
  TerrainPath path;
  path.IsClosed = shape.IsClosed;
  for (auto& point : shape.Points)
    path.Points.push_back({point.at.x, point.at.y, TerrainPoint::Control::Handles, point.in, point.out, point.height});
  return path;
}
