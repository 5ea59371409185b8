// Who has won all released levels hears what comes next, once while the game runs; not if he goes on in the champions
// league.
#include "map/LevelUnlockManager.h"
#include "map/PlayerIconMove.h"
#include "map/turns/MapTurn.h"

class NewLevelsTurn : public MapTurn {
  Routine Take() override {
    auto& isShownOnce = LevelUnlockManager::Instance->isNewLevelsShownOnce;
    if (!isShownOnce) isShownOnce = PlayerIconMove::TryDisplayNewLevelsPopup(false);
    co_return;
  }
};
DESCRIBE(NewLevelsTurn)
