// What holds a ball: a lock, honey, a pin, a tool at work. Several things can at the same time, also some of the same
// kind, and each only lets go of what it took itself. What the ball is still free to do follows from all of them.
#pragma once
#include <array>

#include "level/core/BodyCondition.h"

enum class BallHold {
  Lock,
  Honey,
  Ice,
  Pin,
  Chain,
  Merge,      // it slides into another ball
  Explosion,  // it stands still to go off
  Flight,     // it is on its way to another place, past all others
  FrozenField,
  Tool,  // one that can't be used on this ball is being chosen
  Tutorial,
  Closed,           // a butterfly's wings
  Arrival,          // a group has just left it: a second tap there was meant for the group
  DiscoDiscoMerge,  // two disco balls merge: nothing else may break
};

class BallHolds {
 public:
  void Add(BallHold hold);
  bool Remove(BallHold hold);  // false if that doesn't hold it
  bool Has(BallHold hold) const { return held >> int(hold) & 1; }

  bool TakesTaps() const;
  bool CanBeHit() const;
  bool JoinsGroups() const;

  // Whether it has a say in how the ball's body moves, and what all of them together leave of its freedom.
  static bool IsOnBody(BallHold hold);
  bool IsAnyOnBody() const;
  BodyCondition Restrict(BodyCondition free) const;

 private:
  unsigned held = 0;  // a bit for each that counts
  std::array<unsigned char, int(BallHold::DiscoDiscoMerge) + 1> counts{};
};
