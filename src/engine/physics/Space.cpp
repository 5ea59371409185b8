#include "engine/physics/Space.h"

#include "engine/physics/Meetings.h"
#include "engine/physics/SimulatedCollider.h"

std::unique_ptr<Piece> Space::Add(SimulatedCollider& collider, const b2Shape& shape) {
  auto piece = std::make_unique<Piece>(Piece{&collider, &shape, ++lastNumber});
  if (shape.GetType() == b2Shape::e_circle) piece->radius = shape.m_radius;
  return piece;
}

void Space::Move(Piece& piece, const b2Transform& to) {
  b2AABB box;
  if (piece.radius > 0) {
    piece.center = b2Mul(to, static_cast<const b2CircleShape*>(piece.shape)->m_p);
    b2Vec2 half(piece.radius, piece.radius);
    box = {piece.center - half, piece.center + half};
  } else {
    piece.shape->ComputeAABB(&box, to, 0);
  }
  b2Vec2 way = box.lowerBound - piece.box.lowerBound;
  piece.box = box;
  if (piece.proxy == b2BroadPhase::e_nullProxy) piece.proxy = search.CreateProxy(box, &piece);
  else search.MoveProxy(piece.proxy, box, way);
}

void Space::Remove(std::unique_ptr<Piece> piece) {
  if (piece->proxy != b2BroadPhase::e_nullProxy) search.DestroyProxy(piece->proxy);
  piece->proxy = b2BroadPhase::e_nullProxy;
  gone.push_back(std::move(piece));  // pairs still know it
}

void Space::AddPair(void* first, void* second) {
  auto *a = static_cast<Piece*>(first), *b = static_cast<Piece*>(second);
  if (!a->collider->IsArea() && !b->collider->IsArea()) return;
  if (a->collider->BelongsWith(*b->collider)) return;
  if (a->number > b->number) std::swap(a, b);
  found.push_back({a, b});
}

// Those found may be known already: then the known ones stay.
void Space::AddFound() {
  if (found.empty()) return;
  auto isBefore = [](const Near& x, const Near& y) { return x.Order() < y.Order(); };
  std::sort(found.begin(), found.end(), isBefore);
  merged.clear();
  std::set_union(nears.begin(), nears.end(), found.begin(), found.end(), std::back_inserter(merged), isBefore);
  nears.swap(merged);
  found.clear();
}

static bool DoOverlap(const Piece& a, const Piece& b) {
  if (a.radius > 0 && b.radius > 0) {
    float reach = a.radius + b.radius;
    return b2DistanceSquared(a.center, b.center) <= reach * reach;
  }
  return b2TestOverlap(a.box, b.box) &&
         b2TestOverlap(a.shape, 0, b.shape, 0, a.collider->Transform(), b.collider->Transform());
}

void Space::FindOverlaps(Meetings& meetings) {
  search.UpdatePairs(this);
  AddFound();
  std::erase_if(nears, [&](Near& near) {
    bool isGone = near.a->proxy == b2BroadPhase::e_nullProxy || near.b->proxy == b2BroadPhase::e_nullProxy;
    bool isNear = !isGone && search.TestOverlap(near.a->proxy, near.b->proxy);
    bool isTouching = isNear && near.a->collider->Meets(*near.b->collider) && DoOverlap(*near.a, *near.b);
    if (isTouching != near.isTouching) {
      if (isTouching) meetings.Touch(*near.a->collider, *near.b->collider, false);
      else meetings.Part(*near.a->collider, *near.b->collider, false);
    }
    near.isTouching = isTouching;
    return !isNear;
  });
  gone.clear();
}
