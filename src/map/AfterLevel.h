// What a level leaves for the map to do when the player comes back.
#pragma once
#include "engine/Service.h"

class AfterLevel : public Entity {
 public:
  static inline Service<AfterLevel> Instance;

  // A page of the map waits below the level; the map answers.
  static inline Event<bool()> IsMapThere;

  bool isNewLevelCompleted = false;  // the player's figure walks to the next level
  bool playerIconCanMove = false;
  int LastWonLevelCoin = 0;              // to be paid there
  bool harvestTutorial = false;          // it runs now
  bool harvestHaltLevelButtons = false;  // and levels wait for it
};
