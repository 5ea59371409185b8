/*
 * Carries points into the body's space, sorts out what Box2D can't take, and builds its shapes.
 * Circles and polygons go to the list of shapes alone; a line fills both lists, with separate
 * edges for questions and chains for colliding.
 */
#include "engine/physics/Forms.h"

#include "engine/physics/Convex.h"

static constexpr float smallestRadius = 0.01f;

void Forms::Circle(Vector2 center, float radius) {
  // A Box2D circle can't become an ellipse, so the larger axis decides: radius 1 under a scale of
  // (2, -3) becomes 3.
  radius *= std::max(std::abs(placement.scale.x), std::abs(placement.scale.y));
  Vector2 at = Place(center);
  if (!IsSound(at)) at = {}, isSound = false;
  // Written as a negation so that NaN is caught along with zero and negative radii.
  if (!(radius > 0) || !IsSound(radius)) radius = smallestRadius, isSound = false;
  auto circle = std::make_unique<b2CircleShape>();
  circle->m_p = ToBox(at);
  circle->m_radius = radius;
  shapes.push_back(std::move(circle));
}

void Forms::Polygon(std::vector<Vector2> outline) {
  // Placed before cutting, because a scale with one negative axis turns the direction round and
  // CutConvex puts it right again.
  for (auto& p : outline) p = Place(p);
  std::erase_if(outline, [](Vector2 p) { return !IsSound(p); });
  auto pieces = CutConvex(std::move(outline), b2_maxPolygonVertices);
  if (pieces.empty()) isSound = false;
  for (auto& piece : pieces) {
    std::vector<b2Vec2> corners;
    for (auto p : piece) corners.push_back(ToBox(p));
    auto polygon = std::make_unique<b2PolygonShape>();
    polygon->Set(corners.data(), int(corners.size()));
    shapes.push_back(std::move(polygon));
  }
}

// Box2D copies all of a chain but its radius.
struct ThickChain : b2ChainShape {
  // Box2D keeps a clone of the shape a fixture is made from, so without this the chain would
  // collide with the default radius.
  b2Shape* Clone(b2BlockAllocator* allocator) const override {
    auto* copy = b2ChainShape::Clone(allocator);
    copy->m_radius = m_radius;
    return copy;
  }
};

void Forms::Line(std::vector<Vector2> points, bool isClosed, float radius) {
  std::vector<b2Vec2> line;
  for (auto point : points) {
    Vector2 p = Place(point);
    // Compared with the last point kept, not the last one given, so that a row of tiny steps still
    // yields points. Box2D refuses chain corners that nearly coincide.
    if (!IsSound(p)) isSound = false;
    else if (line.empty() || Distance(p, FromBox(line.back())) > 2 * b2_linearSlop) line.push_back(ToBox(p));
  }
  while (isClosed && line.size() > 2 && b2Distance(line.front(), line.back()) <= 2 * b2_linearSlop) line.pop_back();
  if (line.size() < 2) {
    isSound = false;
    return;
  }
  // A loop needs three corners; two points stay an open line.
  isClosed = isClosed && line.size() > 2;
  radius = IsSound(radius) ? std::max(radius, b2_polygonRadius) : b2_polygonRadius;

  // Four points give three edges when open and four when closed, the last running from point 3
  // back to point 0.
  for (std::size_t i = 0; i + !isClosed < line.size(); ++i) {
    auto edge = std::make_unique<b2EdgeShape>();
    edge->SetTwoSided(line[i], line[(i + 1) % line.size()]);
    edge->m_radius = radius;
    shapes.push_back(std::move(edge));
  }
  // A chain is smooth to roll along but stops things from its right side only: so one for each direction.
  for (int side = 0; side < 2; ++side) {
    auto chain = std::make_unique<ThickChain>();
    int count = int(line.size());
    if (isClosed) chain->CreateLoop(line.data(), count);
    else chain->CreateChain(line.data(), count, line[1], line[count - 2]);  // folded back, so that its ends stop too
    chain->m_radius = radius;
    walls.push_back(std::move(chain));
    // The second pass thereby builds its chain in the opposite direction.
    std::reverse(line.begin(), line.end());
  }
}
