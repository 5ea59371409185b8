// Pictures laid side by side, for walls, glass and chains.
#pragma once
#include "engine/drawing/shape/ShapeMesh.h"

void TileInside(MeshMaker& maker, const Sprite& picture, std::span<const Vector2> outline);

// End to end along the middle of a line, a little longer or shorter so that only whole ones are needed. The line's
// heights scale theirs. `tiles` were there before, 0 at first: a line that moves keeps them for as long as they nearly
// fit, or they would flicker.
void TileAlong(MeshMaker& maker, const Sprite& picture, std::span<const OutlinePoint> line, bool isClosed, int& tiles);
