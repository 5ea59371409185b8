// Frees balls that have been pressed into the ground: they fall in again at a spawn point. Looks at the end of every
// frame, from a level's beginning to its end.
#pragma once
#include "engine/Component.h"
#include "level/core/TerrainPolygon.h"

class TerrainChecker : public SceneSingleton<TerrainChecker> {
 public:
  void InitTerrainBounds();  // takes the terrain as it is now
  void StartColliderCheck();
  void StopColliderCheck() { check.Stop(); }

 private:
  Routine ColliderCheck();
  void FreeBalls() const;

  std::vector<TerrainPolygon> TerrainPolygons;
  Running check;
};
