/*
 * Turns a shape's points into a mesh and hands its pieces to the painter. Draw builds when there
 * is no mesh or when the object's scale differs from the one it was built for. Build scales the
 * smoothed line up to pixels, fills or thickens it, lays edge pictures over that and divides by
 * the size again. Rebuild only drops the mesh, so the work waits for the next Draw.
 */
#include "engine/Shape.h"

#include "engine/drawing/shape/Terrain.h"
#include "engine/drawing/shape/Tiles.h"

DESCRIBE(Shape::Point, at, in, out, height)
DESCRIBE(Shape, Points, IsClosed, IsFilled, Material, Rebuild)

static constexpr float pixels = 100;  // to a metre

std::vector<Vector2> Shape::Outline() const { return Places(SmoothOutline(Points, IsClosed)); }

void Shape::Rebuild() { mesh.reset(); }

// The area that a line of this width covers.
static Line Thicken(std::span<const OutlinePoint> line, float width) {
  Line places = Places(line), outline;
  // Forth along the right side, then back along the left: so the ribs join into one
  // counter-clockwise outline.
  for (Side side : {Side::Right, Side::Left}) {
    auto ribs = MakeRibs(places, false, side, width / 2);
    if (side == Side::Left) std::reverse(ribs.begin(), ribs.end());
    for (auto& rib : ribs) outline.push_back(rib.at + (rib.tip - rib.at) * line[rib.point].height);
  }
  return outline;
}

static void Fill(const Shape& shape, const ShapeMaterial& material, std::span<const OutlinePoint> line,
                 ShapeMesh& mesh) {
  MeshMaker maker(mesh);
  if (shape.Material.empty()) {
    maker.Plate(Places(line), EdgeBands::Plain(), {});
  } else if (material.Filling) {
    TileInside(maker, material.Filling, Places(line));
  } else {
    // The mesh is built in the object's own axes, so the world's up is turned back: at a rotation
    // of 90 degrees it is {1, 0} here.
    Vector2 up = Vector2{0, 1}.Turned(-shape.object->Rotation());
    if (!BuildTerrain(mesh, material, line, up))
      Log::Warning("Shape {0}: its outline crosses itself", shape.object->Name);
  }
}

// Edges and pictures keep their size on scaled objects: so the shape is built at its full size, then made smaller.
static ShapeMesh Build(const Shape& shape, Vector2 scale, int& tiles) {
  ShapeMesh mesh;
  mesh.scale = scale;
  Vector2 size{std::abs(scale.x) * pixels, std::abs(scale.y) * pixels};
  // The division at the end needs a size above zero. The empty mesh still carries its scale, so
  // Draw doesn't try again until that changes.
  if (size.x == 0 || size.y == 0) return mesh;
  auto line = SmoothOutline(shape.Points, shape.IsClosed);
  for (auto& point : line) point.at = point.at * size;

  MeshMaker maker(mesh);
  auto& material = ShapeMaterial::Get(shape.Material);
  if (shape.IsClosed && shape.IsFilled) Fill(shape, material, line, mesh);
  else if (material.Width > 0) {
    Line road = Thicken(line, material.Width);
    maker.Plate(road, material.Ground, MeshMaker::Slope::Over(road, {0, 1}, 1));
  }
  if (material.Edge) TileAlong(maker, material.Edge, line, shape.IsClosed, tiles);
  // At a scale of 2, a point at 3 was built at 600 and returns to 3, while a length of 50 pixels
  // becomes 0.25.
  for (auto& piece : mesh.pieces)
    for (auto& corner : piece.corners) corner.at = {corner.at.x / size.x, corner.at.y / size.y};
  return mesh;
}

void Shape::Draw(Painter& painter) {
  Vector2 scale = object->Scale();
  if (!mesh || !(mesh->scale == scale)) mesh = std::make_shared<ShapeMesh>(Build(*this, scale, tiles));
  for (auto& piece : mesh->pieces) painter.Mesh(piece.onPage.Data()->Texture(), piece.corners, piece.triangles);
}
