// On the map: what the last season of the pass has left.
#include "liveops/pass/BattlePassManager.h"
#include "map/turns/MapTurn.h"

class BattlePassEndedTurn : public MapTurn {
  Routine Take() override {
    BattlePassManager::Instance->CheckSeason();
    BattlePassManager::OpenEndedPopup();
    co_return;
  }
};
DESCRIBE(BattlePassEndedTurn)
