// Whatever the player is still to get flies from the figure to its counters: also after a replay, and when the game was
// closed before.
#include "app/audio/AudioManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/goods/Goods.h"
#include "level/endings/AfterLevel.h"
#include "map/PlayerIconMove.h"
#include "map/turns/MapTurn.h"
#include "map/turns/MapTurns.h"

class OwedGoodsTurn : public MapTurn {
  Routine Take() override {
    AfterLevel::Instance->isNewLevelCompleted = false;
    while (!MapTurns::IsMapSeen()) co_await NextFrame();
    Giving how(&InOutRules::levelWinMapCoinsInOutRule, PlayerIconMove::Instance->GetPlayerIconVisualObject());
    how.leaving = [](GiftType kind, InOutPrefs& flight) {
      if (kind != GiftType::Coin) return;
      flight.FinishActions.Always([] { AudioManager::Instance->PlaySoundOneShot(MenuAudioNames::SpendCoin); });
    };
    co_await Goods::GiveRest(std::move(how));
  }
};
DESCRIBE(OwedGoodsTurn)
