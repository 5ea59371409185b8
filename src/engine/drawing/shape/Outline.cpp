/*
 * Geometry of outlines, from a shape's curves to what is needed to fill and cover it.
 * SmoothOutline makes closed lines run counterclockwise, and Outward and FindSurface rely on that
 * to tell outside from inside; Triangulate takes either direction. Points count round in closed
 * outlines, so the last one joins the first.
 */
#include "engine/drawing/shape/Outline.h"

static constexpr float roundness = 0.002f;  // a bend may miss its true place by so many metres
static constexpr float tiny = 1e-6f;

// The nearest point is held between the ends. If both ends are the same, `tiny` prevents a
// division by zero and the distance is that to `a`.
static float DistanceToPiece(Vector2 p, Vector2 a, Vector2 b) {
  Vector2 along = b - a, to = p - a;
  return (to - along * std::clamp(Dot(to, along) / std::max(Dot(along, along), tiny), 0.0f, 1.0f)).Length();
}
static bool IsFinite(Vector2 v) { return std::isfinite(v.x) && std::isfinite(v.y); }

std::vector<OutlinePoint> SmoothOutline(std::span<const Shape::Point> points, bool isClosed) {
  std::vector<OutlinePoint> line;
  // Leaves out points that aren't finite or repeat the one before, so the result may be short or
  // even empty.
  auto add = [&](Vector2 at, float height) {
    if (IsFinite(at) && (line.empty() || Distance(line.back().at, at) > tiny)) line.push_back({at, height});
  };
  int count = int(points.size()), pieces = isClosed ? count : count - 1;
  for (int i = 0; i < pieces; ++i) {
    auto &from = points[i], &to = points[(i + 1) % count];
    Vector2 a = from.at, b = a + from.out, d = to.at, c = d + to.in;
    float bend = std::max(DistanceToPiece(b, a, d), DistanceToPiece(c, a, d));
    // The error of a curve cut into straight steps falls with the square of their number. A bend
    // of 0.1 gives the root of 37.5, so 7 steps; a straight piece gets 1.
    int steps = std::isfinite(bend) ? std::clamp(int(std::ceil(std::sqrt(0.75f * bend / roundness))), 1, 64) : 1;
    for (int k = 0; k < steps; ++k) {
      // `t` never reaches 1, as the next piece starts with that point. Only an open line needs its
      // last one added.
      float t = float(k) / steps, s = 1 - t;
      add(a * (s * s * s) + b * (3 * s * s * t) + c * (3 * s * t * t) + d * (t * t * t),
          Mix(from.height, to.height, t));
    }
  }
  if (!isClosed && count) add(points.back().at, points.back().height);
  if (!isClosed) return line;
  while (line.size() > 1 && Distance(line.front().at, line.back().at) <= tiny) line.pop_back();
  if (SignedArea(Places(line)) < 0) std::reverse(line.begin(), line.end());
  return line;
}

std::vector<OutlinePoint> Resample(std::span<const OutlinePoint> line, bool isClosed, float step) {
  std::vector<OutlinePoint> result;
  std::size_t count = line.size();
  for (std::size_t i = 0; i < count; ++i) {
    auto &a = line[i], &b = line[(i + 1) % count];
    if (result.empty() || Distance(result.back().at, a.at) > step / 8) result.push_back(a);
    if (i + 1 == count && !isClosed) break;
    int parts = int(std::ceil(std::min(Distance(a.at, b.at) / step, 1000.0f)));
    for (int k = 1; k < parts; ++k)
      result.push_back({Mix(a.at, b.at, float(k) / parts), Mix(a.height, b.height, float(k) / parts)});
  }
  while (isClosed && result.size() > 1 && Distance(result.front().at, result.back().at) <= step / 8) result.pop_back();
  return result;
}

// Tries the farthest piece first, so that a loop goes together with smaller ones inside it. If
// piece 3 crosses piece 6, point 4 moves to the crossing and 5 and 6 go. Loops of more than
// `longest` points stay, and the line's first and last point are never touched.
void CutLoops(std::vector<OutlinePoint>& line, int longest) {
  for (int i = 0; i + 3 < int(line.size()); ++i)
    for (int k = std::min(i + longest, int(line.size()) - 2); k > i + 1; --k) {
      Vector2 a = line[i].at, along = line[i + 1].at - a, c = line[k].at, other = line[k + 1].at - c;
      float across = Cross(along, other);
      if (std::abs(across) < tiny) continue;
      float part = Cross(c - a, other) / across, otherPart = Cross(c - a, along) / across;
      if (part < 0 || part > 1 || otherPart < 0 || otherPart > 1) continue;
      line[i + 1].at = a + along * part;
      line.erase(line.begin() + i + 2, line.begin() + k + 1);
      break;
    }
}

Line Places(std::span<const OutlinePoint> line) {
  Line places;
  places.reserve(line.size());
  for (auto& p : line) places.push_back(p.at);
  return places;
}

// Above 0 for counterclockwise outlines. Measuring from the first point keeps digits that would be
// lost far from the origin.
float SignedArea(std::span<const Vector2> outline) {
  double sum = 0;
  for (std::size_t i = 0; i < outline.size(); ++i) {
    Vector2 a = outline[i] - outline[0], b = outline[(i + 1) % outline.size()] - outline[0];
    sum += Cross(a, b);
  }
  return float(sum / 2);
}

bool IsInside(std::span<const Vector2> outline, Vector2 p) {
  bool isInside = false;
  for (std::size_t i = 0, last = outline.size() - 1; i < outline.size(); last = i++) {
    Vector2 a = outline[last], b = outline[i];
    // Counts the sides to the right of `p`; an odd number means inside. Comparing with > at both
    // ends counts a shared corner once and rules out level sides, which would divide by zero.
    if ((a.y > p.y) != (b.y > p.y) && p.x < a.x + (b.x - a.x) * (p.y - a.y) / (b.y - a.y)) isInside = !isInside;
  }
  return isInside;
}

float DistanceTo(std::span<const Vector2> outline, Vector2 p) {
  float nearest = INFINITY;
  for (std::size_t i = 0, last = outline.size() - 1; i < outline.size(); last = i++)
    nearest = std::min(nearest, DistanceToPiece(p, outline[last], outline[i]));
  return nearest;
}

namespace {

// Cuts off one ear after the other: a corner whose triangle holds no other point.
class EarCutter {
 public:
  // The corners form a ring linked both ways. For a clockwise outline the links are swapped, so
  // that a positive Bend sticks out in either case.
  explicit EarCutter(std::span<const Vector2> outline)
      : outline(outline), left(int(outline.size())), next(outline.size()), before(outline.size()) {
    for (int i = 0; i < left; ++i) {
      next[i] = (i + 1) % left;
      before[i] = (i + left - 1) % left;
    }
    if (SignedArea(outline) < 0) std::swap(next, before);
  }

  Triangles Cut() {
    DropStraightOnes();
    FindHollowOnes();
    Triangles result;
    result.corners.reserve(3 * (outline.size() - 2));
    for (int tried = 0; left > 2;) {
      // A whole round without an ear. Each cut makes the ring smaller, so the loop ends even then,
      // and `isSimple` tells the caller.
      bool isStuck = tried > left;  // the outline crosses itself: cut anything, to come to an end
      if (!isStuck && !IsEar(at)) {
        at = next[at];
        ++tried;
        continue;
      }
      if (isStuck) result.isSimple = false;
      if (Bend(at) != 0) result.corners.insert(result.corners.end(), {before[at], at, next[at]});
      CutOff(at);
      tried = 0;
    }
    return result;
  }

 private:
  float Bend(int i) const { return Cross(outline[i] - outline[before[i]], outline[next[i]] - outline[i]); }

  // The dropped corner keeps its own links, which CutOff still reads afterwards.
  void Drop(int i) {
    next[before[i]] = next[i];
    before[next[i]] = before[i];
    at = next[i];
    --left;
  }
  void DropStraightOnes() {
    for (int i = 0; i < int(outline.size()) && left > 3; ++i) {
      float lengths = Distance(outline[before[i]], outline[i]) * Distance(outline[i], outline[next[i]]);
      // Bend is both lengths times the sine of the angle, so this drops bends below about 0.06
      // degrees, and repeated points too.
      if (std::abs(Bend(i)) <= 0.001f * lengths) Drop(i);
    }
  }
  void FindHollowOnes() {
    for (int i = at, k = 0; k < left; ++k, i = next[i])
      if (Bend(i) <= 0) hollow.push_back(i);
  }

  bool IsEar(int i) const {
    if (Bend(i) < 0) return false;
    Vector2 a = outline[before[i]], b = outline[i], c = outline[next[i]];
    return std::none_of(hollow.begin(), hollow.end(), [&](int other) {
      Vector2 p = outline[other];
      // Compares places, not numbers, so that another point at the same spot, where the outline
      // touches itself, doesn't block the ear.
      if (other == i || p == a || p == b || p == c) return false;
      return Cross(b - a, p - a) >= 0 && Cross(c - b, p - b) >= 0 && Cross(a - c, p - c) >= 0;
    });
  }
  void CutOff(int ear) {
    Drop(ear);
    std::erase(hollow, ear);
    // Cutting takes some of the angle at both neighbours, so a hollow one may now stick out and no
    // longer needs testing.
    for (int neighbour : {before[ear], next[ear]})
      if (Bend(neighbour) > 0) std::erase(hollow, neighbour);
    at = next[at];  // not the neighbour: thin fans make poor triangles
  }

  std::span<const Vector2> outline;
  int left, at = 0;
  std::vector<int> next, before;  // of the corners that are left
  std::vector<int> hollow;        // only these can lie in an ear, and they become fewer
};

}  // namespace

Triangles Triangulate(std::span<const Vector2> outline) {
  return outline.size() < 3 ? Triangles() : EarCutter(outline).Cut();
}

// Evens the directions out over `calm` to both sides of each point, with longer pieces weighing
// more.
Line Outward(std::span<const Vector2> outline, float calm) {
  int count = int(outline.size());
  Line sides(count), result(count);  // of the piece after each point, as long as the piece
  for (int i = 0; i < count; ++i) {
    Vector2 along = outline[(i + 1) % count] - outline[i];
    // A quarter turn clockwise: the bottom side of a counterclockwise outline, along (1, 0), gives
    // (0, -1), away from the inside.
    sides[i] = {along.y, -along.x};
  }
  auto addFrom = [&](int first, int step, Vector2& sum) {  // in one direction, until the calm stretch ends
    float room = calm;
    for (int k = 0; k < count && room > 0; ++k) {
      Vector2 side = sides[(first + count + k * step) % count];
      float length = side.Length();
      // The piece where the stretch ends counts in part: with a calm of 10 and pieces of 6 and 8,
      // the second counts half.
      sum += side * std::min(1.0f, room / std::max(length, tiny));
      room -= length;
    }
  };
  for (int i = 0; i < count; ++i) {
    Vector2 sum;
    addFrom(i, 1, sum);
    addFrom(i - 1, -1, sum);
    result[i] = sum * (1 / std::max(sum.Length(), tiny));
  }
  return result;
}

std::vector<Run> FindSurface(std::span<const Vector2> outline, Vector2 up, float steepest, float calm) {
  int count = int(outline.size());
  std::vector<Run> runs;
  if (count < 3) return runs;
  Line outward = Outward(outline, calm);
  // Compared with the cosine, as both directions have length 1: for 60 degrees `least` is 0.5.
  float least = std::cos(steepest * radiansPerDegree);
  auto looksUp = [&](int i) { return Dot(outward[i % count], up) >= least; };
  // Starting at a point that doesn't look up keeps a run across the outline's end whole: if 8, 9,
  // 0 and 1 of 10 look up, the result is first 8, count 4. If all do, the run is the whole
  // outline.
  int start = 0;
  while (start < count && looksUp(start)) ++start;
  if (start == count) return {{0, count}};
  for (int i = start; i < start + count; ++i) {
    if (!looksUp(i)) continue;
    if (looksUp(i - 1) && !runs.empty()) ++runs.back().count;
    else runs.push_back({i % count, 1});
  }
  return runs;
}
