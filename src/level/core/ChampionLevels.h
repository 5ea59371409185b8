// What the champions league changes in the levels that it borrows. Without it they are as ever.
#pragma once
#include "engine/Event.h"

class ChampionLevels {
 public:
  static inline Event<bool()> IsAvailable;            // all released levels are won: it goes on there
  static inline Event<int(int level)> GetMoveChange;  // moves on top of the level's own, or fewer
  static inline Event<void(int remainingMoves, int allMoves)> MovesSaved;
};
