// What the map lets other features do when the player comes back from a new level. It waits for what they return; as
// long as one isn't there, nothing happens in its place.
#pragma once
#include "engine/Event.h"
#include "engine/Routine.h"

class MapSlots {
 public:
  static inline Event<Running()> DailyEventSequence;  // before all others
  static inline Event<Running()> OffersAfterWin;      // the pass and the piggy bank take their share
  static inline Event<Running(int wonLevel)> LevelChest;
  static inline Event<bool()> AreCropsReady;  // then the player harvests before the next level
};
