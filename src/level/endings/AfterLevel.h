// What a level leaves for the map to do when the player comes back.
#pragma once
#include "engine/Service.h"

class AfterLevel : public Entity {
 public:
  static inline Service<AfterLevel> Instance;

  bool playerIconCanMove = false;        // the player's figure walks to the next level
  bool harvestTutorial = false;          // it runs now
  bool harvestHaltLevelButtons = false;  // and levels wait for it
};
