// One piece of a level's ground: an outline, and what it is made of.
#pragma once
#include <string>
#include <vector>

#include "engine/Forward.h"
#include "level/files/Vector3.h"

// In a level file [x, y] is a place that the outline runs through smoothly, [x, y, "Corner"] a sharp one. With
// "Handles" the two vectors that follow say how it comes and goes.
struct TerrainPoint {
  enum class Control { Smooth, Corner, Handles };
  float x = 0, y = 0;
  Control ControlType = Control::Smooth;
  Vector2 PreviousHandle, NextHandle;  // relative to the point
  float EdgeHeight = 1;                // of the grass there, times the material's own
};
struct TerrainPath {
  void CopyTo(Shape& shape) const;
  static TerrainPath Of(const Shape& shape);

  std::vector<TerrainPoint> Points;
  bool IsClosed = true;
};

enum class TerrainFillMode { Normal, Invert, None };

struct SimplifiedTerrainSaveData {
  std::string TerrainMaterial;  // of the shape it was saved from; a loaded one has that of its template
  std::string TerrainType;      // selects the template
  Vector3 Position;
  Vector3 Rotation;  // degrees
  Vector3 Scale{1, 1, 1};
  TerrainPath PathData;
  TerrainFillMode FillMode = TerrainFillMode::Normal;
  bool fillCollider = true;  // it is solid inside, not only at its edge
};
