// Grass along a stretch of an outline: a band with scalloped foot, whose ends taper, and what stands on it.
#pragma once
#include "engine/drawing/shape/ShapeMesh.h"
#include "engine/drawing/shape/Strewing.h"

class Meadow {
 public:
  struct Place {
    Vector2 at, outward;
    float distance = 0;  // from the beginning
    float height = 1;    // of the edge, as the shape's points want it
    float thin = 1;      // less near the ends
    float scallop = 0;   // how far the foot hangs down
  };

  // `outward` are the directions of the outline's points, evened out.
  Meadow(std::span<const OutlinePoint> outline, std::span<const Vector2> outward, Run run,
         const ShapeMaterial::Meadow& rules, Strewing& strewing);
  void Draw(MeshMaker& maker, std::span<const Vector2> outline, Vector2 up, Strewing& strewing) const;

  // Where such things stand along it.
  std::vector<Place> PlacesFor(const Strewn& things, Strewing& strewing) const;

 private:
  Place PlaceAt(float distance) const;
  void AddScallops(Strewing& strewing);
  const ShapeMaterial::Meadow& rules;
  std::vector<Place> ground;  // points of the outline
  std::vector<Place> places;  // closer together, with scallops
  float length;
};
