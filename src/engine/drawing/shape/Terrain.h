// Terrain: soil with clods, stones and roots, and grass where it looks up.
#pragma once
#include "engine/drawing/shape/ShapeMesh.h"

// The outline runs counter-clockwise, in pixels. The same one gives the same terrain. Answers false if it crosses
// itself.
bool BuildTerrain(ShapeMesh& mesh, const ShapeMaterial& material, std::span<const OutlinePoint> outline, Vector2 up);
