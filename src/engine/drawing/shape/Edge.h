// Strips along one side of a line.
#pragma once
#include <span>
#include <vector>

#include "engine/Math.h"

// A short line across a strip, from its edge to its far side.
struct Rib {
  Vector2 at, tip;
  float reach;  // how far the tip is from the edge
  int point;    // of the line, that it stands on
};
enum class Side { Left, Right };

// Ribs that together cover a strip `width` wide. Round outer corners get several. Where there is no room for the whole
// width, because another part of the line is as near, they end half way: so a strip never lies over itself, and a
// colour chosen by reach is a colour by distance from the edge.
std::vector<Rib> MakeRibs(std::span<const Vector2> line, bool isClosed, Side side, float width);
