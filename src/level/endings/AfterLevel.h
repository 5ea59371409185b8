// What a level leaves for the map to do when the player comes back.
#pragma once
#include "engine/Event.h"
#include "engine/Service.h"

class AfterLevel : public Entity {
 public:
  static inline Service<AfterLevel> Instance;
  static inline Event<bool()> IsMapThere;  // also hidden, below a level

  bool isNewLevelCompleted = false;      // until the map pays for it
  bool playerIconCanMove = false;        // the player's figure walks to the next level
  bool harvestTutorial = false;          // it runs now
  bool harvestHaltLevelButtons = false;  // and levels wait for it
};
