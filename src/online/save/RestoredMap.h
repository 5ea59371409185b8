// Brings the map to where a restored copy has the player. A level that is being played goes on: the map follows when it
// is left, also if the game was closed meanwhile.
#pragma once
#include "engine/Routine.h"

class RestoredMap {
 public:
  // In the frame of the restore. If the player is on the map, its windows close and it opens anew.
  static Running Show();
};
