/*
 * Groups the shapes of each presence into bundles of up to four, keeps one box per bundle in a
 * broad phase, and turns overlaps with areas into touch and part calls. A Presence is cleared,
 * filled with Add and then placed by Move, which makes or moves the proxies. FindOverlaps collects
 * new pairs of bundles, merges them into the sorted list of known ones and tests their pieces.
 * Cleared bundles stay with the Space until that pass has parted them from their neighbours.
 */
#include "engine/physics/Space.h"

#include "engine/physics/Meetings.h"
#include "engine/physics/SimulatedCollider.h"

b2AABB BoxAround(const b2Shape& shape, const b2Transform& at) {
  b2AABB box;
  shape.ComputeAABB(&box, at, 0);
  if (shape.GetType() == b2Shape::e_circle) return box;  // others have a thin skin, which isn't part of their form
  b2Vec2 skin(shape.m_radius, shape.m_radius);
  return {box.lowerBound + skin, box.upperBound - skin};
}

// --- what is there
void Presence::Clear() {
  isStale = space.isStale = true;
  for (auto& bundle : bundles) {
    if (bundle->proxy != b2BroadPhase::e_nullProxy) space.search.DestroyProxy(bundle->proxy);
    // The null proxy is how FindOverlaps recognises a cleared bundle. The bundle itself has to
    // live on until then, as Near holds plain pointers to it.
    bundle->proxy = b2BroadPhase::e_nullProxy;
    space.gone.push_back(std::move(bundle));  // those near it still know it
  }
  bundles.clear();
}

// Fills the last bundle before making another: six shapes give one of four and one of two. The
// shape is only pointed to, and Move reads it again each time.
void Presence::Add(SimulatedCollider& collider, const b2Shape& shape) {
  if (bundles.empty() || bundles.back()->count == Bundle::most) {
    bundles.push_back(std::make_unique<Bundle>());
    bundles.back()->number = ++space.lastNumber;
  }
  auto& bundle = *bundles.back();
  float radius = shape.GetType() == b2Shape::e_circle ? shape.m_radius : 0;
  bundle.pieces[bundle.count++] = {&collider, &shape, collider.IsArea(), radius};
}

void Presence::Move(const b2Transform& to) {
  isStale = false;
  for (auto& bundle : bundles) {
    b2AABB box;
    for (int i = 0; i < bundle->count; ++i) {
      auto& piece = bundle->pieces[i];
      if (piece.radius > 0) {
        b2Vec2 half(piece.radius, piece.radius);
        piece.center = b2Mul(to, static_cast<const b2CircleShape*>(piece.shape)->m_p);
        piece.box = {piece.center - half, piece.center + half};
      } else {
        piece.box = BoxAround(*piece.shape, to);
      }
      if (i == 0) box = piece.box;
      else box.Combine(piece.box);
    }
    // Taken from the old box, so it has to come before the box is replaced. Box2D stretches the
    // proxy's box along this way.
    b2Vec2 way = box.lowerBound - bundle->box.lowerBound;
    bundle->box = box;
    if (bundle->proxy == b2BroadPhase::e_nullProxy) bundle->proxy = space.search.CreateProxy(box, bundle.get());
    else space.search.MoveProxy(bundle->proxy, box, way);
  }
}

// --- what overlaps
void Space::AddPair(void* first, void* second) {
  auto *a = static_cast<Bundle*>(first), *b = static_cast<Bundle*>(second);
  // The first pieces can speak for all, since a bundle only holds pieces of one presence.
  if (a->pieces[0].collider->BelongsWith(*b->pieces[0].collider)) return;
  // The lower number goes first, so that a pair has the same Order whichever way round it is
  // reported.
  if (a->number > b->number) std::swap(a, b);
  found.push_back({a, b});
}

// Those found may be known already: then the known ones stay.
void Space::AddFound() {
  if (found.empty()) return;
  auto isBefore = [](const Near& x, const Near& y) { return x.Order() < y.Order(); };
  std::sort(found.begin(), found.end(), isBefore);
  merged.clear();
  // Of equal pairs, set_union takes the one from the first range, which keeps its touching bits;
  // otherwise a Touch would be told twice. Both ranges must be sorted, and erase_if in
  // FindOverlaps leaves nears in order.
  std::set_union(nears.begin(), nears.end(), found.begin(), found.end(), std::back_inserter(merged), isBefore);
  nears.swap(merged);
  found.clear();
}

static bool DoOverlap(const Piece& a, const Piece& b) {
  if (!a.isArea && !b.isArea) return false;
  if (a.radius > 0 && b.radius > 0) {
    // Compared in squares to save the root: radii 2 and 3 with centers (3, 4) apart give 25 <= 25,
    // so circles that just touch count.
    float reach = a.radius + b.radius;
    return b2DistanceSquared(a.center, b.center) <= reach * reach && a.collider->Meets(*b.collider);
  }
  return b2TestOverlap(a.box, b.box) && a.collider->Meets(*b.collider) &&
         b2TestOverlap(a.shape, 0, b.shape, 0, a.collider->Transform(), b.collider->Transform());
}

// Piece i of a and piece k of b have bit i * 4 + k: pieces 1 and 2 set bit 6. Four by four pieces
// need 16 of the 32 bits.
std::uint32_t Space::FindTouching(const Bundle& a, const Bundle& b) {
  std::uint32_t touching = 0;
  for (int i = 0; i < a.count; ++i)
    for (int k = 0; k < b.count; ++k)
      if (DoOverlap(a.pieces[i], b.pieces[k])) touching |= 1u << (i * Bundle::most + k);
  return touching;
}

void Space::TellChanges(const Near& near, std::uint32_t touching, Meetings& meetings) {
  for (int i = 0; i < near.a->count; ++i)
    for (int k = 0; k < near.b->count; ++k) {
      std::uint32_t bit = 1u << (i * Bundle::most + k);
      auto &a = *near.a->pieces[i].collider, &b = *near.b->pieces[k].collider;
      if (touching & ~near.touching & bit) meetings.Touch(a, b, false);
      if (near.touching & ~touching & bit) meetings.Part(a, b, false);
    }
}

void Space::FindOverlaps(Meetings& meetings) {
  search.UpdatePairs(this);
  AddFound();
  std::erase_if(nears, [&](Near& near) {
    bool isGone = near.a->proxy == b2BroadPhase::e_nullProxy || near.b->proxy == b2BroadPhase::e_nullProxy;
    bool isNear = !isGone && search.TestOverlap(near.a->proxy, near.b->proxy);
    // A pair that is no longer near gets 0, so all that touched is parted before the pair is
    // erased.
    std::uint32_t touching = isNear ? FindTouching(*near.a, *near.b) : 0;
    if (touching != near.touching) TellChanges(near, touching, meetings);
    near.touching = touching;
    return !isNear;
  });
  gone.clear();
}
