#include "engine/drawing/shape/Tiles.h"

// What of a convex outline lies between two borders across the x or y axis.
static Line Slice(const Line& outline, float Vector2::*axis, float from, float to) {
  Line slice = outline;
  for (float border : {from, to}) {
    Line whole = std::exchange(slice, {});
    for (std::size_t i = 0; i < whole.size(); ++i) {
      Vector2 a = whole[i], b = whole[(i + 1) % whole.size()];
      float insideA = a.*axis - border, insideB = b.*axis - border;
      if (border == to) insideA = -insideA, insideB = -insideB;
      if (insideA >= 0) slice.push_back(a);
      if (insideA * insideB < 0) slice.push_back(Mix(a, b, insideA / (insideA - insideB)));
    }
  }
  return slice;
}

// The numbers of the tiles that an outline touches on one axis.
static std::pair<int, int> TilesOf(const Line& outline, float Vector2::*axis, float size) {
  float least = INFINITY, most = -INFINITY;
  for (Vector2 p : outline) {
    least = std::min(least, p.*axis);
    most = std::max(most, p.*axis);
  }
  return {int(std::floor(least / size)), int(std::ceil(most / size))};
}

// Textures can't repeat on a page: so triangles are cut where a tile ends.
void TileInside(MeshMaker& maker, const Sprite& picture, std::span<const Vector2> outline) {
  Vector2 size = picture.Size();
  if (size.x <= 0 || size.y <= 0) return;
  maker.Use(picture);
  auto corners = Triangulate(outline).corners;
  for (std::size_t i = 0; i < corners.size(); i += 3) {
    Line triangle{outline[corners[i]], outline[corners[i + 1]], outline[corners[i + 2]]};
    auto [left, right] = TilesOf(triangle, &Vector2::x, size.x);
    for (int x = left; x < right; ++x) {
      Line column = Slice(triangle, &Vector2::x, float(x) * size.x, float(x + 1) * size.x);
      if (column.size() < 3) continue;
      auto [bottom, top] = TilesOf(column, &Vector2::y, size.y);
      for (int y = bottom; y < top; ++y) {
        Line piece = Slice(column, &Vector2::y, float(y) * size.y, float(y + 1) * size.y);
        int last = 0, count = int(piece.size());
        for (Vector2 p : piece) last = maker.Add(p, {p.x / size.x - float(x), float(y + 1) - p.y / size.y});
        maker.AddFan(last - count + 1, count);
      }
    }
  }
}

namespace {
struct Stop {      // where a strip bends
  Vector2 at, up;  // from the middle to the upper edge
  float distance;
};
}  // namespace

static std::vector<Stop> StopsAlong(std::span<const OutlinePoint> line, bool isClosed, float height) {
  int count = int(line.size()), pieces = isClosed ? count : count - 1;
  auto normal = [&](int piece) {
    int from = isClosed ? (piece + count) % count : std::clamp(piece, 0, pieces - 1);
    Vector2 along = line[(from + 1) % count].at - line[from].at;
    return Vector2{-along.y, along.x} * (1 / std::max(along.Length(), 1e-6f));
  };
  std::vector<Stop> stops;
  for (int i = 0; i <= pieces; ++i) {
    auto& point = line[i % count];
    Vector2 up = normal(i - 1) + normal(i);  // so long that corners keep the width, unless they are very sharp
    up = up * (height * point.height / std::max(Dot(up, up), 0.7f));
    stops.push_back({point.at, up, i ? stops.back().distance + Distance(stops.back().at, point.at) : 0});
  }
  return stops;
}

void TileAlong(MeshMaker& maker, const Sprite& picture, std::span<const OutlinePoint> line, bool isClosed, int& tiles) {
  Vector2 size = picture.Size();
  if (line.size() < 2 || size.x <= 0) return;
  auto stops = StopsAlong(line, isClosed, size.y);
  maker.Use(picture);
  float length = stops.back().distance, fitting = length / size.x;
  if (tiles < 1 || std::abs(fitting - float(tiles)) > 0.75f) tiles = std::max(1, int(std::round(fitting)));
  float tile = length / float(tiles);
  constexpr float least = 0.001f;  // of a tile: rounding must not make an endless number of empty ones
  for (std::size_t i = 1; i < stops.size(); ++i) {
    auto &a = stops[i - 1], &b = stops[i];
    float from = a.distance / tile, to = b.distance / tile;
    while (to - from > least) {
      float start = std::floor(from + least), next = std::min(start + 1, to);
      auto add = [&](float at, float row) {  // 0 is the upper edge, 1 the lower one
        float part = (at * tile - a.distance) / (b.distance - a.distance);
        Vector2 up = Mix(a.up, b.up, part);
        return maker.Add(Mix(a.at, b.at, part) + up * (1 - 2 * row), {std::clamp(at - start, 0.0f, 1.0f), row});
      };
      int first = add(from, 1);
      add(from, 0);
      add(next, 0);
      add(next, 1);
      maker.AddFan(first, 4);
      from = next;
    }
  }
}
