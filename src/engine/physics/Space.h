// Where everything is: finds the parts of colliders near a place, and which areas overlap what. It is kept beside
// Box2D's own search, which leaves out whatever doesn't move, and costs more for areas.
#pragma once
#include <box2d/box2d.h>

#include <memory>
#include <vector>

class Meetings;
class SimulatedCollider;

// One convex piece of a collider.
struct Piece {
  SimulatedCollider* collider;
  const b2Shape* shape;
  std::uint32_t number;  // in the order of making
  int proxy = b2BroadPhase::e_nullProxy;
  b2AABB box{};
  b2Vec2 center{0, 0};
  float radius = 0;  // of a circle; others have none
};

class Space {
 public:
  std::unique_ptr<Piece> Add(SimulatedCollider& collider, const b2Shape& shape);
  void Move(Piece& piece, const b2Transform& to);
  void Remove(std::unique_ptr<Piece> piece);

  void FindOverlaps(Meetings& meetings);

  // Calls `visit(Piece&)` for each piece whose surroundings meet the box.
  template <class F> void ForEachIn(const b2AABB& box, F visit) const {
    struct Callback {
      const b2BroadPhase& search;
      F& visit;
      const b2AABB& box;
      bool QueryCallback(int proxy) {
        auto& piece = *static_cast<Piece*>(search.GetUserData(proxy));
        if (b2TestOverlap(piece.box, box)) visit(piece);
        return true;
      }
    } callback{search, visit, box};
    search.Query(&callback, box);
  }

 private:
  friend class b2BroadPhase;
  struct Near {  // two pieces, one of an area at least, that may overlap
    Piece *a, *b;
    bool isTouching = false;
    std::uint64_t Order() const { return std::uint64_t(a->number) << 32 | b->number; }
  };
  void AddPair(void* a, void* b);
  void AddFound();
  bool MayMeet(const Near& near) const;

  b2BroadPhase search;
  std::vector<Near> nears, found, merged;  // sorted; the latter two only keep their memory between steps
  std::vector<std::unique_ptr<Piece>> gone;
  std::uint32_t lastNumber = 0;
};
