/*
 * Describes the fields of the colliders and lets each one state its form. Build speaks in the
 * collider's own coordinates, and Forms applies offset, scale and rotation. ShapeCollider has no
 * form of its own: it borrows the outline of the Shape found through Get.
 */
#include "engine/Shape.h"
#include "engine/physics/Forms.h"
#include "engine/physics/SimulatedBody.h"
#include "engine/physics/SimulatedCollider.h"

DESCRIBE(Collider, IsArea, Friction, Bounce, Offset)
DESCRIBE(CircleCollider, Radius)
DESCRIBE(BoxCollider, Size)
DESCRIBE(CapsuleCollider, Size)
DESCRIBE(PolygonCollider, Points)
DESCRIBE(EdgeCollider, Points, IsClosed, Radius)
DESCRIBE(ShapeCollider)

static std::vector<Vector2> Corners(Vector2 size) {
  // Counter-clockwise from the lower left: a size of (4, 2) gives (-2, -1), (2, -1), (2, 1), (-2,
  // 1).
  Vector2 h = size * 0.5f;
  return {{-h.x, -h.y}, {h.x, -h.y}, h, {-h.x, h.y}};
}

void CircleCollider::Build(Forms& forms) const { forms.Circle({}, Radius); }
void BoxCollider::Build(Forms& forms) const { forms.Polygon(Corners(Size)); }
void PolygonCollider::Build(Forms& forms) const { forms.Polygon(Points); }
void EdgeCollider::Build(Forms& forms) const { forms.Line(Points, IsClosed, Radius); }

void CapsuleCollider::Build(Forms& forms) const {
  // A Size of (1, 3) gives radius 0.5 and reach 1: a box of 1 by 2 with circles at (0, -1) and (0,
  // 1). A Size of (2, 2) has no reach and becomes a single circle.
  float radius = std::min(Size.x, Size.y) / 2, reach = std::max(Size.x, Size.y) / 2 - radius;
  Vector2 end = Size.y >= Size.x ? Vector2{0, reach} : Vector2{reach, 0};
  if (reach > radius / 100) {
    forms.Polygon(Corners(Size.y >= Size.x ? Vector2{Size.x, 2 * reach} : Vector2{2 * reach, Size.y}));
    forms.Circle(end * -1, radius);
  }
  forms.Circle(end, radius);
}

Shape* ShapeCollider::GetShape() const {
  if (!shape) shape = Get<Shape>();
  return shape.Get();
}
// A view of the shape's own points, not a copy: it holds until they change.
std::span<const std::byte> ShapeCollider::Measures() const {
  auto* drawn = GetShape();
  return drawn ? std::as_bytes(std::span(drawn->Points)) : std::span<const std::byte>();
}
int ShapeCollider::Kind() const {
  auto* drawn = GetShape();
  // Each combination has its own number: 0 without a shape, 1 open, 2 closed, 3 filled but open, 4
  // closed and filled.
  return drawn ? 1 + drawn->IsClosed + 2 * drawn->IsFilled : 0;
}
void ShapeCollider::Build(Forms& forms) const {
  auto* drawn = GetShape();
  bool isSolid = drawn && drawn->IsClosed && drawn->IsFilled;
  auto outline = drawn ? drawn->Outline() : std::vector<Vector2>();
  if (isSolid) forms.Polygon(std::move(outline));
  else forms.Line(std::move(outline), drawn && drawn->IsClosed);
}
