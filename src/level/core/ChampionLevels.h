// What the champions league changes in the levels that it borrows. Without it they are as ever.
#pragma once
#include "engine/Event.h"

class ChampionLevels {
 public:
  static inline Event<bool()> IsAvailable;            // all released levels are won: the player can go on there
  static inline Event<> Invited;                      // he asks what comes after them
  static inline Event<bool()> IsOpen;                 // and he has joined
  static inline Event<bool()> Begins;                 // the player wants to play the next stage; false if he can't
  static inline Event<int(int level)> GetMoveChange;  // moves on top of the level's own, or fewer
  static inline Event<void(int remainingMoves, int allMoves)> MovesSaved;
  static inline Event<std::string()> ConfigFilename;  // which levels it has, for reports
};
