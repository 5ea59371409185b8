// What the player's levels have paid flies from the figure to its counter: also after a replay, and when the game was
// closed before.
#include "app/audio/AudioManager.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "map/AfterLevel.h"
#include "map/PlayerIconMove.h"
#include "map/turns/MapTurn.h"

class CoinsTurn : public MapTurn {
  Routine Take() override {
    AfterLevel::Instance->isNewLevelCompleted = false;
    int coins = owedLevelCoins;
    if (coins < 1) co_return;
    auto flights = InOutManager::Instance;
    auto counter = flights ? InOutManager::GetInOutEndTransform(GiftType::Coin) : Ref<Object>();
    if (!counter) {
      AfterLevel::PayOwedCoins();
      co_return;
    }
    auto flight =
        flights->CreateInOut(coins, flights->PlaceOf(PlayerIconMove::Instance->GetPlayerIconVisualObject()),
                             flights->PlaceOf(counter), flights->levelWinMapCoinsInOutRule, ToIcon(GiftType::Coin));
    flights->SetupGiftsForInOut(*flight, GiftType::Coin, coins);
    flight->FinishActions.Always([] { AudioManager::Instance->PlaySoundOneShot(MenuAudioNames::SpendCoin); });
    flight->Play();
    owedLevelCoins = 0;
  }
};
DESCRIBE(CoinsTurn)
