// Happenings in levels that events count: the daily one and those that collect. Whoever counts listens here. Nothing
// comes from levels that were won before (but a third star that is new), none of the balls that pop after the end of a
// level, and none of those that go with a level that is left.
//
// A level's happenings are the player's once InGameEvents::LevelWon was raised; those that come after it are so at
// once.
#pragma once
#include "engine/Event.h"
#include "engine/Math.h"
#include "liveops/events/daily/NewEventType.h"

class InGameEventTriggerManager {
 public:
  static inline Event<void(NewEventType type, Vector2 position)> Happened;
  static bool DoBallsCount();  // that come and go now
  // There is a level that can bring it: a new one, or for three stars one that was won with fewer.
  static bool CanHappen(NewEventType type);
};
