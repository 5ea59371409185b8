/*
 * Answers the game's questions about colliders (distances, points, rays, areas) and passes on
 * physics settings. Questions that depend on places go through HereAndNow, which takes up moved
 * objects before anything is measured. Rays and areas ask the world's space for pieces near a box,
 * test each piece exactly and collect the results in Hits, which keeps one entry per collider and
 * sorts them. Distances rest on FindNearest, where a point is simply a circle without radius.
 */
#include "engine/physics/Questions.h"

#include <box2d/b2_distance.h>

#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/SimulatedCollider.h"
#include "engine/world/World.h"

static PhysicsWorld& Here() { return *World::Now().physics; }
// Without TakeMoves an answer would still be about the places before the game's latest moves. The
// settings further down use Here alone, since they don't depend on places.
static PhysicsWorld& HereAndNow() {
  Here().TakeMoves();
  return Here();
}

// --- distances

static constexpr float rounding = 1e-5f;

// Box2D gives polygons and edges a thin skin, which isn't part of their form.
static float RadiusOf(const b2Shape& shape) { return shape.GetType() == b2Shape::e_circle ? shape.m_radius : 0; }

static std::vector<b2Vec2> CornersOf(const b2DistanceProxy& proxy, const b2Transform& at) {
  std::vector<b2Vec2> corners;
  for (int i = 0; i < proxy.GetVertexCount(); ++i) corners.push_back(b2Mul(at, proxy.GetVertex(i)));
  return corners;
}

// How far `b` would have to go to be free of the edge of `a` that it is nearest to leaving by. Below zero.
static float DepthIn(const std::vector<b2Vec2>& a, const std::vector<b2Vec2>& b) {
  // This start value survives if `a` has fewer than two corners, as a circle's centre has.
  // FindNearest takes it to mean that there were no edges to measure by.
  float least = -b2_maxFloat;
  for (std::size_t i = 0; i < a.size() && a.size() > 1; ++i) {
    // Corners run counterclockwise, so turning an edge clockwise points out of the polygon: a
    // bottom edge going (1, 0) gives (0, -1). A lone edge is walked both ways and so gets both its
    // sides.
    b2Vec2 outwards = b2Cross(a[(i + 1) % a.size()] - a[i], 1.0f);
    outwards.Normalize();
    float nearest = b2_maxFloat;
    for (auto corner : b) nearest = std::min(nearest, b2Dot(outwards, corner - a[i]));
    // The shallowest way out wins. For two unit squares, `b` shifted right by 0.75, the right edge
    // gives -0.25, top and bottom -1 and the left -1.75, so the result is -0.25.
    least = std::max(least, nearest);
  }
  return least;
}

// Measures between the bare forms first and subtracts the circles' radii afterwards. Circles of
// radius 1 and 0.5 with centres 3 apart give a distance of 1.5 and a point 0.5 from the centre of
// `b`, towards `a`.
Nearest FindNearest(const b2Shape& a, const b2Transform& atA, const b2Shape& b, const b2Transform& atB) {
  b2DistanceInput input;
  input.proxyA.Set(&a, 0);
  input.proxyB.Set(&b, 0);
  input.transformA = atA;
  input.transformB = atB;
  input.useRadii = false;
  b2SimplexCache cache;
  // Box2D reads the cache as a starting guess, so it must be marked empty before the first use.
  cache.count = 0;
  b2DistanceOutput output;
  b2Distance(&output, &cache, &input);

  float radius = RadiusOf(b);
  // Closer than this, dividing by the distance would give no dependable direction.
  if (output.distance > rounding) {
    b2Vec2 towardsA = 1 / output.distance * (output.pointA - output.pointB);
    float reach = std::min(radius, output.distance);  // inside a circle the nearest point is one's own
    return {output.pointB + reach * towardsA, output.distance - RadiusOf(a) - radius};
  }
  // Box2D reports no depth, just a distance of zero, so overlapping forms are measured by the
  // edges of both, and the shallower exit counts. Two circles with the same centre have no edges:
  // their depth counts as 0 and only the radii are subtracted.
  auto cornersA = CornersOf(input.proxyA, atA), cornersB = CornersOf(input.proxyB, atB);
  float depth = std::max(DepthIn(cornersA, cornersB), DepthIn(cornersB, cornersA));
  return {output.pointB, (depth > -b2_maxFloat ? depth : 0) - RadiusOf(a) - radius};
}

static Nearest FindNearest(const b2Shape& a, const b2Transform& atA, const SimulatedCollider& collider) {
  // A collider without shapes leaves this as it is: the asking place itself, at b2_maxFloat.
  Nearest best{atA.p, b2_maxFloat};
  for (auto& shape : collider.shapes) {
    auto nearest = FindNearest(a, atA, *shape, collider.Transform());
    if (nearest.distance < best.distance) best = nearest;
  }
  return best;
}

static b2CircleShape Dot() {
  b2CircleShape dot;
  dot.m_radius = 0;
  return dot;
}
static b2Transform Standing(Vector2 place, float rotation = 0) {
  return {ToBox(place), b2Rot(rotation / degreesPerRadian)};
}

Ref<Body> Collider::GetBody() const { return object->GetInParents<Body>(); }

// A place inside a polygon or circle comes back as itself. Without a form to measure, or for an
// unsound place, the object's own position is the answer.
Vector2 Collider::ClosestPoint(Vector2 to) const {
  HereAndNow();
  if (!simulated || simulated->shapes.empty() || !IsSound(to)) return object->Position();
  return FromBox(FindNearest(Dot(), Standing(to), *simulated).point);
}

// Below zero if the two overlap, by the deepest pair of shapes. INFINITY means that one of them
// isn't in the simulation.
float Collider::DistanceTo(Ref<Collider> other) const {
  HereAndNow();
  if (!simulated || !other || !other->simulated) return INFINITY;
  float least = INFINITY;
  for (auto& shape : simulated->shapes)
    least = std::min(least, FindNearest(*shape, simulated->Transform(), *other->simulated).distance);
  return least;
}

bool Collider::Has(Vector2 point) const {
  HereAndNow();
  if (!simulated) return false;
  // Box2D finds no point inside a bare edge, so only polygons and circles can contain one.
  return std::ranges::any_of(simulated->shapes,
                             [&](auto& shape) { return shape->TestPoint(simulated->Transform(), ToBox(point)); });
}

std::vector<Ref<Collider>> Collider::Overlaps() const {
  std::vector<Ref<Collider>> found;
  if (!simulated) return found;
  // Reads what has been recorded as touching instead of measuring anew. Solid meetings are left
  // out, and so are those with no touching parts.
  for (auto& meeting : simulated->meetings)
    if (!meeting->isSolid && meeting->touchingParts > 0) found.push_back(&meeting->Other(simulated)->source);
  return found;
}

::Area Collider::Area() const {
  HereAndNow();
  if (!simulated || simulated->shapes.empty()) return {object->Position(), object->Position()};
  // Starts from a real shape because an AABB at zero would pull the origin into the result.
  b2AABB box = BoxAround(*simulated->shapes[0], simulated->Transform());
  for (auto& shape : simulated->shapes) box.Combine(BoxAround(*shape, simulated->Transform()));
  return {FromBox(box.lowerBound), FromBox(box.upperBound)};
}

// --- what is on a way

static b2AABB Around(b2Vec2 from, b2Vec2 to) { return {b2Min(from, to), b2Max(from, to)}; }

// Keeps each collider's nearest hit, and sorts them by distance, then age.
class Hits {
 public:
  void Add(SimulatedCollider& collider, float distance, b2Vec2 point, b2Vec2 normal) {
    // A collider of several pieces may be hit several times. After distances 5 and 3 only the 3
    // remains; on a tie the earlier hit stays.
    auto known = std::ranges::find(all, &collider, &Found::collider);
    if (known != all.end() && known->hit.distance <= distance) return;
    Hit hit{&collider.source, distance, FromBox(point), FromBox(normal)};
    if (known != all.end()) known->hit = hit;
    else all.push_back({&collider, hit});
  }
  std::vector<Hit> Sorted() {
    // The number settles equal distances, so the order doesn't depend on how the space was walked.
    std::ranges::sort(all, {}, [](const Found& f) { return std::pair(f.hit.distance, f.collider->Number()); });
    std::vector<Hit> hits;
    for (auto& found : all) hits.push_back(found.hit);
    return hits;
  }

 private:
  struct Found {
    SimulatedCollider* collider;
    Hit hit;
  };
  std::vector<Found> all;
};

std::vector<Hit> Physics::Ray(Vector2 from, Vector2 to, Layers layers) {
  if (!IsSound(from) || !IsSound(to)) return {};
  b2RayCastInput ray{ToBox(from), ToBox(to), 1};
  b2Vec2 direction = ray.p2 - ray.p1;
  // Normalize returns the length from before, and 0 for a ray too short to have a direction. Such
  // a ray can still find what it starts in.
  float length = direction.Normalize();
  Hits hits;
  HereAndNow().space.ForEachIn(Around(ray.p1, ray.p2), [&](Piece& piece) {
    auto& collider = *piece.collider;
    b2RayCastOutput output;
    if (!layers.HasNumber(collider.Layer())) return;
    // Box2D's ray cast doesn't report a circle or polygon that the ray starts in, so this is asked
    // first: distance 0, with a normal against the ray. Otherwise the fraction is scaled by the
    // length: 0.3 of a ray of 10 is a distance of 3.
    if (piece.shape->TestPoint(collider.Transform(), ray.p1)) hits.Add(collider, 0, ray.p1, -direction);
    else if (length > 0 && piece.shape->RayCast(&output, ray, collider.Transform(), 0))
      hits.Add(collider, output.fraction * length, ray.p1 + output.fraction * length * direction, output.normal);
  });
  return hits.Sorted();
}

static b2CircleShape CircleOf(float radius) {
  b2CircleShape circle;
  // A negative or unsound radius shrinks to a dot, which still finds what lies at the centre.
  circle.m_radius = IsSound(radius) ? std::max(radius, 0.0f) : 0;
  return circle;
}
static b2PolygonShape BoxOf(Vector2 size) {
  // SetAsBox wants half sides, so -4 becomes 2. The lower bound keeps the polygon from collapsing
  // to a line or point.
  auto half = [](float side) { return IsSound(side) ? std::max(std::abs(side) / 2, b2_linearSlop) : b2_linearSlop; };
  b2PolygonShape box;
  box.SetAsBox(half(size.x), half(size.y));
  return box;
}

// --- what is in a place: nearest to its middle first
static std::vector<Ref<Collider>> FindIn(const b2Shape& shape, const b2Transform& at, Layers layers) {
  if (!at.p.IsValid()) return {};
  b2AABB box;
  shape.ComputeAABB(&box, at, 0);
  Hits hits;
  HereAndNow().space.ForEachIn(box, [&](Piece& piece) {
    auto& collider = *piece.collider;
    if (!layers.HasNumber(collider.Layer())) return;
    // The space only compares boxes, so the true forms decide here. Touching at exactly 0 counts
    // as being in the place.
    if (FindNearest(shape, at, *piece.shape, collider.Transform()).distance > 0) return;
    auto nearest = FindNearest(Dot(), at, *piece.shape, collider.Transform());
    // Everything that covers the middle gets distance 0, however deep, and is then ordered by
    // number alone.
    hits.Add(collider, std::max(nearest.distance, 0.0f), nearest.point, {});
  });
  std::vector<Ref<Collider>> found;
  for (auto& hit : hits.Sorted()) found.push_back(hit.collider);
  return found;
}
std::vector<Ref<Collider>> Physics::At(Vector2 point, Layers layers) { return FindIn(Dot(), Standing(point), layers); }
std::vector<Ref<Collider>> Physics::Circle(Vector2 center, float radius, Layers layers) {
  return FindIn(CircleOf(radius), Standing(center), layers);
}
std::vector<Ref<Collider>> Physics::Box(Vector2 center, Vector2 size, float rotation, Layers layers) {
  return FindIn(BoxOf(size), Standing(center, rotation), layers);
}

// --- settings
void Physics::SetGravity(Vector2 gravity) {
  if (IsSound(gravity)) Here().box.SetGravity(ToBox(gravity));
}
Vector2 Physics::Gravity() { return FromBox(Here().box.GetGravity()); }
void Physics::SetStep(float seconds) {
  // Zero, negative and unsound lengths are ignored and the former step stays.
  if (seconds > 0 && IsSound(seconds)) World::Now().step = seconds;
}
float Physics::Step() { return World::Now().step; }
void Physics::SetPaused(bool isPaused) { Here().isPaused = isPaused; }
void Physics::SetCollide(Layer a, Layer b, bool doCollide) { Here().SetCollide(a.Number(), b.Number(), doCollide); }
