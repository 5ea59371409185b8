#include "engine/drawing/shape/Edge.h"

static Vector2 Unit(Vector2 v) { return v * (1 / std::max(v.Length(), 1e-6f)); }

// The radius of the largest circle that touches the line at `from`, on the side of `out`, and holds none of its points.
static float RoomAt(std::span<const Vector2> line, Vector2 from, Vector2 out, float most) {
  float room = most;
  for (Vector2 p : line) {
    Vector2 to = p - from;
    float ahead = Dot(out, to), square = Dot(to, to);
    if (square < 2 * ahead * room) room = square / (2 * ahead);
  }
  return room;
}

std::vector<Rib> MakeRibs(std::span<const Vector2> line, bool isClosed, Side side, float width) {
  constexpr float corner = 30, step = 20;  // degrees: what counts as one, and how finely it is rounded
  int count = int(line.size());
  std::vector<Rib> ribs;
  if (count < 2) return ribs;
  ribs.reserve(count + 8);
  float turn = side == Side::Left ? 90 : -90;
  for (int i = 0; i < count; ++i) {
    bool isFirst = !isClosed && i == 0, isLast = !isClosed && i == count - 1;
    Vector2 at = line[i], before = at - line[(i + count - 1) % count], after = line[(i + 1) % count] - at;
    if (isFirst) before = after;
    if (isLast) after = before;
    Vector2 out = Unit(before).Turned(turn), outAfter = Unit(after).Turned(turn);
    float bend = Vector2{Dot(out, outAfter), Cross(out, outAfter)}.Angle();
    float opening = side == Side::Left ? -bend : bend;
    auto add = [&](Vector2 direction, float reach) { ribs.push_back({at, at + direction * reach, reach, i}); };

    if (std::abs(bend) < corner) {
      Vector2 middle = Unit(out + outAfter);
      add(middle, RoomAt(line, at, middle, width));
    } else if (opening > 0) {
      int parts = int(std::ceil(opening / step));
      for (int k = 0; k <= parts; ++k) {
        Vector2 direction = out.Turned(bend * float(k) / float(parts));
        add(direction, RoomAt(line, at, direction, width));
      }
    } else {  // the sides come towards each other: up to where their own ribs take over
      float half = (180 - std::abs(bend)) / 2 * radiansPerDegree;
      float reach = std::min(width, std::min(before.Length(), after.Length()) * std::tan(half));
      float sine = std::max(std::sin(half), 0.01f);
      ribs.push_back({at, at + Unit(out + outAfter) * (reach / sine), reach, i});
    }
  }
  if (isClosed) ribs.push_back(ribs.front());
  return ribs;
}
