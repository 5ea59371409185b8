// The outlines of placed things in level files: point by point, with the ways in and out of each.
#pragma once
#include <vector>

#include "engine/Forward.h"
#include "level/files/Vector3.h"

struct SplineControlPoint {
  enum class Mode { Linear, Continuous, Broken };  // a corner; smooth; a corner with handles
  enum class CornerMode { Disable, Automatic, Stretched };

  Vector3 position;
  Vector3 leftTangent, rightTangent;  // relative to the point; corners of straight lines have none
  Mode mode = Mode::Linear;
  float height = 1;  // of the edge there, times the material's own
  // These are kept for the level editor.
  float bevelCutoff = 0, bevelSize = 0;
  int spriteIndex = 0;
  bool corner = true;
  CornerMode m_CornerMode = CornerMode::Automatic;

  void AfterReading();  // fails if it is too far away
};
using SplineControlPoints = std::vector<SplineControlPoint>;

void CopyTo(Shape& shape, const SplineControlPoints& points);
SplineControlPoints ControlPointsOf(const Shape& shape);
