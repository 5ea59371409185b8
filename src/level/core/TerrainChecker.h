// Frees balls that have been pressed into the ground: they fall in again at a spawn point. Looks at the end of every
// frame, from a level's beginning to its end.
#pragma once
#include <span>

#include "engine/Component.h"

class TerrainChecker : public SceneSingleton<TerrainChecker> {
 public:
  void InitTerrainBounds();  // takes the terrain as it is now
  void StartColliderCheck();
  void StopColliderCheck() { check.Stop(); }

  class Ground {
   public:
    explicit Ground(std::span<const Vector2> outline);
    bool Has(Vector2 point) const;

   private:
    struct Edge {
      Vector2 from, to;
    };
    std::size_t BandOf(float height) const;
    float bottom = 0;
    std::vector<std::vector<Edge>> bands;  // upwards; each has all edges that reach into it
  };

 private:
  Routine ColliderCheck();
  void FreeBalls() const;

  std::vector<Ground> TerrainPolygons;  // in the world
  Running check;
};
