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
  for (Side side : {Side::Right, Side::Left}) {
    auto ribs = MakeRibs(places, false, side, width / 2);
    if (side == Side::Left) std::reverse(ribs.begin(), ribs.end());
    for (auto& rib : ribs) outline.push_back(rib.at + (rib.tip - rib.at) * line[rib.point].height);
  }
  return outline;
}

static ShapeMesh Build(const Shape& shape) {
  auto& material = ShapeMaterial::Get(shape.Material);
  ShapeMesh mesh;
  MeshMaker maker(mesh);
  auto line = SmoothOutline(shape.Points, shape.IsClosed);
  Vector2 size = shape.object->Scale() * pixels;  // edges and pictures keep their size on scaled objects
  Vector2 up = Vector2{0, 1}.Turned(-shape.object->Rotation());
  for (auto& point : line) point.at = point.at * size;
  if (shape.IsClosed && shape.IsFilled) {
    if (material.Filling) TileInside(maker, material.Filling, Places(line));
    else if (!BuildTerrain(mesh, material, line, up))
      Log::Warning("Shape {0}: its outline crosses itself", shape.object->Name);
  } else if (material.Width > 0 && !line.empty()) {
    if (shape.IsClosed) line.push_back(line.front());
    Line outline = Thicken(line, material.Width);
    maker.Plate(outline, material.Ground, MeshMaker::Slope::Over(outline, up, 1));
  }
  if (material.Edge) TileAlong(maker, material.Edge, line, shape.IsClosed);
  for (auto& piece : mesh.pieces)
    for (auto& corner : piece.corners) corner.at = {corner.at.x / size.x, corner.at.y / size.y};
  return mesh;
}

void Shape::Draw(Painter& painter) {
  if (!mesh) mesh = std::make_shared<ShapeMesh>(Build(*this));
  for (auto& piece : mesh->pieces) painter.Mesh(piece.onPage.Data()->Texture(), piece.corners, piece.triangles);
}
