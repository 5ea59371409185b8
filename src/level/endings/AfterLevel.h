// What a level leaves for the map to do when the player comes back.
#pragma once
#include "engine/Event.h"
#include "engine/Service.h"
#include "engine/Storage.h"

inline Stored<int> owedLevelCoins{"owedLevelCoins"};  // won, and paid when the player comes to the map

class AfterLevel : public Entity {
 public:
  static inline Service<AfterLevel> Instance;
  static inline Event<bool()> IsMapThere;  // also hidden, below a level

  static void OweCoins(int coins);  // of a won level, unless levels pay none now
  static void PayOwedCoins();       // at once, where no map lets them fly

  bool isNewLevelCompleted = false;      // until the map pays for it
  bool playerIconCanMove = false;        // the player's figure walks to the next level
  bool harvestTutorial = false;          // it runs now
  bool harvestHaltLevelButtons = false;  // and levels wait for it
};
