// On the map: the acorn that a won level has brought, and the pass once a stage is full.
#include "app/popups/WindowManager.h"
#include "liveops/pass/BattlePassManager.h"
#include "liveops/pass/BattlePassMapButton.h"
#include "map/turns/MapTurn.h"

class BattlePassTurn : public MapTurn {
  Routine Take() override {
    auto& pass = *BattlePassManager::Instance;
    pass.CheckSeason();
    if (!pass.IsAvailable() || !pass.LevelControl()) co_return;
    if (pass.IncreasedKeyAmount() > 0) co_await BattlePassMapButton::FlyKeys(pass.IncreasedKeyAmount());
    else if (pass.IsStageDue()) co_await Seconds(1);
    auto& windows = *WindowManager::Instance;
    if (pass.IsStageDue()) windows.OpenWindow(windows.battlePassPopup, WindowOpenOrders::NormalPriority, false, true);
  }
};
DESCRIBE(BattlePassTurn)
