// Who touches whom. Two colliders meet while any of their parts touch. Changes are collected during the step; what is
// the same at its end as before, for instance because a collider was built anew, is no news.
#pragma once
#include <memory>
#include <vector>

#include "engine/Math.h"
#include "engine/Ref.h"

class SimulatedCollider;

struct Meeting {
  SimulatedCollider *first = nullptr, *second = nullptr;  // the older one first
  bool isSolid = false;                                   // false: an area and whatever it overlaps
  int touchingParts = 0;
  bool isTold = false;      // both know that it has begun
  bool hasChanged = false;  // it waits in the list of changes
  bool isOver = false;      // one of the two has gone

  Vector2 point, normal;  // where solid ones met; the normal points to the second
  float speed = 0;

  SimulatedCollider* Other(const SimulatedCollider* one) const { return one == first ? second : first; }
};

class Meetings {
 public:
  Meeting& Touch(SimulatedCollider& a, SimulatedCollider& b, bool isSolid);
  void Part(SimulatedCollider& a, SimulatedCollider& b, bool isSolid);
  // Takes the latest changes, in an order that is the same in each run: those that began or ended.
  std::vector<std::shared_ptr<Meeting>> TakeNews();
  // Takes one of the collider's meetings out of the world; none when there is no more.
  static std::shared_ptr<Meeting> TakeFrom(SimulatedCollider& leaving);

 private:
  static std::shared_ptr<Meeting> Find(const SimulatedCollider& a, const SimulatedCollider& b, bool isSolid);
  void NoteChange(const std::shared_ptr<Meeting>& meeting);
  std::vector<std::shared_ptr<Meeting>> changes;
};
