/*
 * Converts control points to a Shape's points and back, and checks their places after reading.
 * Only position, height, tangents and mode take part.
 */
#include "level/files/SplineControlPoint.h"

#include "engine/Shape.h"
#include "level/files/AllowPlace.h"

DESCRIBE(SplineControlPoint, position, leftTangent, rightTangent, mode, height, bevelCutoff, bevelSize, spriteIndex,
         corner, m_CornerMode, AfterReading)

void SplineControlPoint::AfterReading() {
  for (Vector2 place : {position, leftTangent, rightTangent}) AllowPlace(place);
}

// Replaces all points but leaves IsClosed alone, so the caller has to see to that.
void CopyTo(Shape& shape, const SplineControlPoints& points) {
  shape.Points.clear();
  for (auto& from : points) {
    auto& point = shape.Points.emplace_back();
    point.at = from.position;
    point.height = from.height;
    // A Linear point keeps the handles of a new shape point, even if its record has tangents.
    if (from.mode == SplineControlPoint::Mode::Linear) continue;
    point.in = from.leftTangent;
    point.out = from.rightTangent;
  }
  shape.Rebuild();
}

SplineControlPoints ControlPointsOf(const Shape& shape) {
  SplineControlPoints points;
  for (auto& from : shape.Points) {
    auto& point = points.emplace_back();
    point.position = from.at;
    point.leftTangent = from.in;
    point.rightTangent = from.out;
    point.height = from.height;
    // One handle that isn't zero is enough for Broken. Continuous is never given back, so a smooth
    // point returns as Broken with the same tangents.
    bool isStraight = from.in == Vector2{} && from.out == Vector2{};
    point.mode = isStraight ? SplineControlPoint::Mode::Linear : SplineControlPoint::Mode::Broken;
  }
  return points;
}
