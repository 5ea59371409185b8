// Saves what a win has brought, while the player is shown what he has won.
#include "level/core/TickBase.h"
#include "level/endings/WinSteps.h"
#include "online/save/PlayerDataManager.h"

// Also what is owed from earlier, and new stars on a level that had been won before.
class TickSavePlayerDataAllIfLastOpenedLevelUpdated : public TickBase {
  Routine Tick() override {
    auto manager = PlayerDataManager::Instance;
    if (manager && playerDataRequiresUpdate == 1) manager->SavePlayerDataAll();
    co_return;
  }
};
DESCRIBE(TickSavePlayerDataAllIfLastOpenedLevelUpdated)
