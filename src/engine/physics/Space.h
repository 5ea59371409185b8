// Where everything is: finds what is near a place, and which areas overlap what. It is kept beside Box2D's own search,
// which leaves out whatever doesn't move and has no quick way to deal with areas.
#pragma once
#include <box2d/box2d.h>

#include <array>
#include <memory>
#include <vector>

class Meetings;
class SimulatedCollider;

struct Piece {  // one convex shape of a collider
  SimulatedCollider* collider = nullptr;
  const b2Shape* shape = nullptr;
  bool isArea = false;
  float radius = 0;  // of a circle; others have none
  b2Vec2 center{0, 0};
  b2AABB box{};
};

// A few pieces that move together and are looked for as one: most things have no more.
struct Bundle {
  static constexpr int most = 4;
  std::array<Piece, most> pieces;
  int count = 0;
  std::uint32_t number = 0;  // in the order of making
  int proxy = b2BroadPhase::e_nullProxy;
  b2AABB box{};
};

class Space {
 public:
  void FindOverlaps(Meetings& meetings);
  bool IsStale() const { return isStale; }  // some presence is
  void Settled() { isStale = false; }

  // Calls `visit(Piece&)` for each piece whose box meets this one.
  template <class F> void ForEachIn(const b2AABB& box, F visit) const {
    struct Callback {
      const b2BroadPhase& search;
      const b2AABB& box;
      F& visit;
      bool QueryCallback(int proxy) {
        auto& bundle = *static_cast<Bundle*>(search.GetUserData(proxy));
        for (int i = 0; i < bundle.count; ++i)
          if (b2TestOverlap(bundle.pieces[i].box, box)) visit(bundle.pieces[i]);
        return true;
      }
    } callback{search, box, visit};
    search.Query(&callback, box);
  }

 private:
  friend class Presence;
  friend class b2BroadPhase;
  struct Near {  // two bundles that may overlap
    Bundle *a, *b;
    std::uint32_t touching = 0;  // a bit for each pair of their pieces
    std::uint64_t Order() const { return std::uint64_t(a->number) << 32 | b->number; }
  };
  void AddPair(void* a, void* b);
  void AddFound();
  static std::uint32_t FindTouching(const Bundle& a, const Bundle& b);
  static void TellChanges(const Near& near, std::uint32_t touching, Meetings& meetings);

  b2BroadPhase search;
  std::vector<Near> nears, found, merged;  // sorted; the latter two only keep their memory between steps
  std::vector<std::unique_ptr<Bundle>> gone;
  std::uint32_t lastNumber = 0;
  bool isStale = false;
};

// What a body, or a collider that has none, has in space.
class Presence {
 public:
  explicit Presence(Space& space) : space(space) {}
  ~Presence() { Clear(); }
  void Clear();  // from now on it is stale: all its colliders have to be added anew
  bool IsStale() const { return isStale; }
  void Add(SimulatedCollider& collider, const b2Shape& shape);
  void Move(const b2Transform& to);  // after adding too

 private:
  Space& space;
  std::vector<std::unique_ptr<Bundle>> bundles;
  bool isStale = false;
};

b2AABB BoxAround(const b2Shape& shape, const b2Transform& at);
