// Cuts outlines into the convex pieces that the simulation can work with.
#pragma once
#include <vector>

#include "engine/Math.h"

// Of any closed outline without crossings, in either direction. The pieces run counter-clockwise and have at most
// `mostCorners`. An outline without an inside has none.
std::vector<std::vector<Vector2>> CutConvex(std::vector<Vector2> outline, int mostCorners);
