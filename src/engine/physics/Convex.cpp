#include "engine/physics/Convex.h"

using Outline = std::vector<Vector2>;

static constexpr float tooClose = 0.005f;  // corners nearer than this are one to the simulation
static constexpr float tooFlat = 1e-5f;    // twice the area of a triangle that isn't worth keeping

static float Turn(Vector2 a, Vector2 b, Vector2 c) { return Cross(b - a, c - b); }  // above zero: to the left

static Outline WithoutDoubles(const Outline& outline) {
  Outline result;
  for (auto p : outline)
    if (result.empty() || Distance(p, result.back()) > tooClose) result.push_back(p);
  while (result.size() > 1 && Distance(result.front(), result.back()) <= tooClose) result.pop_back();
  return result;
}

static float DoubleArea(const Outline& outline) {
  float area = 0;
  for (std::size_t i = 0; i < outline.size(); ++i)
    area += Cross(outline[i] - outline[0], outline[(i + 1) % outline.size()] - outline[0]);
  return area;
}

static bool IsInside(Vector2 p, Vector2 a, Vector2 b, Vector2 c) {
  return Cross(b - a, p - a) >= 0 && Cross(c - b, p - b) >= 0 && Cross(a - c, p - c) >= 0;
}

// Whether the corner can be cut off: it points outwards, and no other corner lies in the triangle that goes.
static bool IsEar(const Outline& outline, std::size_t corner) {
  std::size_t count = outline.size();
  Vector2 a = outline[(corner + count - 1) % count], b = outline[corner], c = outline[(corner + 1) % count];
  if (Turn(a, b, c) <= 0) return false;
  return std::none_of(outline.begin(), outline.end(),
                      [&](Vector2 p) { return p != a && p != b && p != c && IsInside(p, a, b, c); });
}

static std::vector<Outline> CutTriangles(Outline rest) {
  std::vector<Outline> triangles;
  std::size_t corner = 0;
  while (rest.size() > 3) {
    std::size_t count = rest.size(), tried = 0;
    while (tried < count && !IsEar(rest, corner % count)) ++corner, ++tried;
    corner %= count;  // without an ear the outline crosses itself: any corner will do
    if (tried < count)
      triangles.push_back({rest[(corner + count - 1) % count], rest[corner], rest[(corner + 1) % count]});
    rest.erase(rest.begin() + long(corner));
    ++corner;  // going round keeps the triangles fat
  }
  triangles.push_back(std::move(rest));
  std::erase_if(triangles, [](const Outline& t) { return DoubleArea(t) < tooFlat; });
  return triangles;
}

static bool IsConvex(const Outline& piece) {
  for (std::size_t i = 0, count = piece.size(); i < count; ++i)
    if (Turn(piece[i], piece[(i + 1) % count], piece[(i + 2) % count]) < 0) return false;
  return true;
}

// Joins two pieces along an edge they share; empty if they share none.
static Outline Join(const Outline& a, const Outline& b) {
  for (std::size_t i = 0; i < a.size(); ++i)
    for (std::size_t k = 0; k < b.size(); ++k) {
      if (a[i] != b[(k + 1) % b.size()] || a[(i + 1) % a.size()] != b[k]) continue;
      Outline joined;
      for (std::size_t n = 1; n <= a.size(); ++n) joined.push_back(a[(i + n) % a.size()]);
      for (std::size_t n = 2; n < b.size(); ++n) joined.push_back(b[(k + n) % b.size()]);
      return joined;
    }
  return {};
}

std::vector<Outline> CutConvex(Outline outline, int mostCorners) {
  outline = WithoutDoubles(outline);
  if (outline.size() < 3) return {};
  if (DoubleArea(outline) < 0) std::reverse(outline.begin(), outline.end());
  auto pieces = CutTriangles(std::move(outline));
  for (std::size_t i = 0; i < pieces.size(); ++i)
    for (std::size_t k = i + 1; k < pieces.size();) {
      Outline joined = Join(pieces[i], pieces[k]);
      if (joined.empty() || int(joined.size()) > mostCorners || !IsConvex(joined)) {
        ++k;
        continue;
      }
      pieces[i] = std::move(joined);
      pieces.erase(pieces.begin() + long(k));
      k = i + 1;  // what didn't fit before may fit now
    }
  return pieces;
}
