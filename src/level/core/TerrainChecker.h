// Frees balls that have been pressed into the ground: they fall in again at a spawn point. Looks at the end of every
// frame, from a level's beginning to its end.
#pragma once
#include "engine/Component.h"

class TerrainChecker : public SceneSingleton<TerrainChecker> {
 public:
  void InitTerrainBounds();  // takes the terrain as it is now
  void StartColliderCheck();
  void StopColliderCheck() { check.Stop(); }

  using Polygon = std::vector<Vector2>;
  static bool isInside(const Polygon& polygon, Vector2 point);

 private:
  Routine ColliderCheck();
  void FreeBalls() const;

  std::vector<Polygon> TerrainPolygons;  // in the world
  Running check;
};
