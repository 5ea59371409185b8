// On the map: the treasure's window opens by itself.
#include "liveops/treasure/EndlessTreasureManager.h"
#include "map/turns/MapTurn.h"

class EndlessTreasureTurn : public MapTurn {
  Routine Take() override {
    auto& treasure = *EndlessTreasureManager::Instance;
    treasure.CheckWeek();
    if (!treasure.IsToOpenByItself()) co_return;
    co_await Seconds(pause);
    if (treasure.IsToOpenByItself()) treasure.OpenByItself();  // the network may have gone
  }
  static constexpr float pause = 1;
};
DESCRIBE(EndlessTreasureTurn)
