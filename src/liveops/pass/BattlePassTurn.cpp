// On the map: the last season's rewards, the acorn that a won level has brought, and the pass once a stage is full.
#include "app/audio/AudioManager.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/popups/WindowManager.h"
#include "liveops/pass/BattlePassManager.h"
#include "liveops/pass/BattlePassMapButton.h"
#include "map/PlayerIconMove.h"
#include "map/turns/MapTurn.h"

class BattlePassTurn : public MapTurn {
  Routine Take() override {
    auto& pass = *BattlePassManager::Instance;
    auto& windows = *WindowManager::Instance;
    pass.CheckSeason();
    if (!BattlePassManager::PreviousRewards().empty())
      co_await windows.OpenWindow(windows.battlePassEndedPopup, WindowOpenOrders::NormalPriority, false, true);
    if (!pass.IsAvailable() || !pass.LevelControl()) co_return;
    if (pass.IncreasedKeyAmount() > 0) co_await FlyKeys(pass.IncreasedKeyAmount());
    if (pass.IsStageDue()) windows.OpenWindow(windows.battlePassPopup, WindowOpenOrders::NormalPriority, false, true);
  }

  Running FlyKeys(int keys) {
    auto figure = PlayerIconMove::Instance;
    auto button = BattlePassMapButton::Instance;
    auto& flights = *InOutManager::Instance;
    if (!figure || !button || !button->object->IsActiveInTree()) {
      BattlePassManager::Instance->KeysHaveFlown();
      return {};
    }
    auto flight = flights.CreateInOut(keys, flights.PlaceOf(figure->GetPlayerIconVisualObject()),
                                      flights.PlaceOf(button->object), flights.battlePassMapButtonInOutRule);
    flight->ForEachParticleStartActions.Add(
        this, [] { AudioManager::Instance->PlaySoundOneShot(MapAudioNames::BattlePassAcornSpawn); });
    flight->FinishActions.Add(this, [] { BattlePassManager::Instance->KeysHaveFlown(); });
    return flight->Play();
  }
};
DESCRIBE(BattlePassTurn)
