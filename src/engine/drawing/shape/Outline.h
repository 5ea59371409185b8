// Outlines: from points with handles to the many short lines that are drawn and collided with.
#pragma once
#include <span>
#include <vector>

#include "engine/Shape.h"

struct OutlinePoint {
  Vector2 at;
  float height = 1;  // of the edge
};
using Line = std::vector<Vector2>;

// As many points as the bends need to look round. Closed ones run counter-clockwise: what they hold lies to the left.
std::vector<OutlinePoint> SmoothOutline(std::span<const Shape::Point> points, bool isClosed);

// The same line with points at most `step` apart and none on top of each other. Corners stay where they are.
std::vector<OutlinePoint> Resample(std::span<const OutlinePoint> line, bool isClosed, float step);

// Cuts off the loops that a line makes when it is moved into a bend, up to so many points long.
void CutLoops(std::vector<OutlinePoint>& line, int longest);

Line Places(std::span<const OutlinePoint> line);
float SignedArea(std::span<const Vector2> outline);                 // below zero: it runs clockwise
bool IsInside(std::span<const Vector2> outline, Vector2 point);     // crossing parts count as holes
float DistanceTo(std::span<const Vector2> outline, Vector2 point);  // of a closed one

// Corners of triangles, three each, that fill the outline. One that crosses itself is filled somehow.
struct Triangles {
  std::vector<int> corners;
  bool isSimple = true;  // it didn't cross itself
};
Triangles Triangulate(std::span<const Vector2> outline);

// A stretch of a closed outline, in steps of its points; it may pass the last one.
struct Run {
  int first, count;
};
// Where the surface looks up, within `steepest` degrees. Bumps much shorter than `calm` don't interrupt it.
std::vector<Run> FindSurface(std::span<const Vector2> outline, Vector2 up, float steepest, float calm);

// The outline's outward directions, evened out over `calm` to both sides.
Line Outward(std::span<const Vector2> outline, float calm);
