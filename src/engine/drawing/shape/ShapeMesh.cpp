/*
 * Collects corners and triangles into the pieces of a mesh. Use chooses the piece and the part of
 * the page that Add then maps onto, so it has to come before Add and AddFan; Plate, Strip and
 * Picture call it themselves. Everything is appended to the last piece, and so lies over what was
 * added earlier.
 */
#include "engine/drawing/shape/ShapeMesh.h"

MeshMaker::Slope MeshMaker::Slope::Over(std::span<const Vector2> line, Vector2 up, float leastHeight) {
  float top = -INFINITY, foot = INFINITY;
  for (Vector2 p : line) {
    top = std::max(top, Dot(p, up));
    foot = std::min(foot, Dot(p, up));
  }
  // The least height also keeps Down from dividing by zero when all points are level.
  return {up, top, std::max(top - foot, leastHeight)};
}
float MeshMaker::Slope::Down(Vector2 at) const { return (top - Dot(at, up)) / height; }

void MeshMaker::Use(const Sprite& picture) {
  auto* data = picture.Data();
  part = data->part;
  // Only the last piece is compared: going back to an earlier page opens a new piece, which keeps
  // the drawing order.
  if (mesh.pieces.empty() || mesh.pieces.back().onPage.Data()->page != data->page)
    mesh.pieces.push_back({picture, {}, {}});
}

int MeshMaker::Add(Vector2 at, Vector2 onPicture, Color color) {
  auto& corners = mesh.pieces.back().corners;
  corners.push_back({at, part.min + part.Size() * onPicture, color});
  return int(corners.size()) - 1;
}

void MeshMaker::AddFan(int first, int count) {
  auto& triangles = mesh.pieces.back().triangles;
  // Four corners from 8 on give 8, 9, 10 and 8, 10, 11. Fewer than three corners give nothing.
  for (int i = 2; i < count; ++i) triangles.insert(triangles.end(), {first, first + i - 1, first + i});
}

bool MeshMaker::Plate(std::span<const Vector2> outline, const EdgeBands& bands, const Slope& slope, Color color) {
  Use(bands.Picture);
  auto filling = Triangulate(outline);
  auto& piece = mesh.pieces.back();
  int first = int(piece.corners.size());
  for (Vector2 p : outline) Add(p, bands.At(slope.Down(p), bands.Inside()), color);
  for (int corner : filling.corners) piece.triangles.push_back(first + corner);
  bool isSolid = color.a == 1;  // what lies over itself would show
  if (isSolid) AddRibs(MakeRibs(outline, true, Side::Left, bands.Inside()), Side::Left, bands, slope, color);
  AddRibs(MakeRibs(outline, true, Side::Right, bands.Outside), Side::Right, bands, slope, color);
  return filling.isSimple;
}

void MeshMaker::Strip(std::span<const OutlinePoint> line, const EdgeBands& bands, const Slope& slope) {
  Use(bands.Picture);
  auto ribs = MakeRibs(Places(line), false, Side::Left, bands.Inside());
  // Only the tip moves and `reach` stays: at height 0.5 the bands are squeezed to half their
  // width, not cut off.
  for (auto& rib : ribs) rib.tip = Mix(rib.at, rib.tip, line[rib.point].height);
  AddRibs(ribs, Side::Left, bands, slope, White);
}

void MeshMaker::AddRibs(std::span<const Rib> ribs, Side side, const EdgeBands& bands, const Slope& slope, Color color) {
  float inwards = side == Side::Left ? 1 : -1;
  auto& triangles = mesh.pieces.back().triangles;
  for (std::size_t i = 0; i < ribs.size(); ++i) {
    auto& rib = ribs[i];
    int near = Add(rib.at, bands.At(slope.Down(rib.at), 0), color);
    int far = Add(rib.tip, bands.At(slope.Down(rib.tip), rib.reach * inwards), color);
    // Each rib adds two corners, so near - 2 and far - 2 belong to the rib before. Nothing else
    // may be added in between.
    if (i) triangles.insert(triangles.end(), {near - 2, near, far, near - 2, far, far - 2});
  }
}

void MeshMaker::Picture(const Sprite& picture, Vector2 foot, float below, float degrees, Vector2 scale) {
  Use(picture);
  auto [least, most] = picture.Data()->kept;
  int last = 0;
  for (Vector2 corner : {most, Vector2{least.x, most.y}, least, Vector2{most.x, least.y}}) {
    // The point {0.5, below} of the picture lands on `foot`, and turning goes around it. Corners
    // count upwards here but downwards on the picture, hence 1 - corner.y below.
    Vector2 place = (corner - Vector2{0.5f, below}) * picture.Size() * scale;
    last = Add(foot + place.Turned(degrees), {corner.x, 1 - corner.y});
  }
  AddFan(last - 3, 4);
}
