// On the map: the coins that the last level has brought, and the piggy bank's window when it is full or there for the
// first time.
#include "app/audio/AudioManager.h"
#include "liveops/piggy/PiggyBankManager.h"
#include "liveops/piggy/PiggyMapButton.h"
#include "map/RoadFlight.h"
#include "map/turns/MapTurn.h"

class PiggyTurn : public MapTurn {
  Routine Take() override {
    auto& piggy = *PiggyBankManager::Instance;
    bool areCoinsNew = piggy.IncreasedProgressAmount() > 0;
    if (areCoinsNew) co_await FlyCoins(piggy.StarsOfWin());
    if (piggy.TakeTurnToOpen(areCoinsNew)) piggy.OpenPopup();
  }

  Running FlyCoins(int stars) {
    auto button = PiggyMapButton::Instance ? PiggyMapButton::Instance->object : Ref<Object>();
    auto flight = FlightToRoad(button, stars, &InOutRules::piggyMapButton, Sprite("icon_coin"));
    if (!flight) {
      PiggyBankManager::Instance->CoinsHaveFlown();
      return {};
    }
    flight->ForEachParticleStopActions.Add(
        this, [] { AudioManager::Instance->PlaySoundOneShot(MapAudioNames::PiggyClaimCoinHit); });
    flight->FinishActions.Add(this, [] { PiggyBankManager::Instance->CoinsHaveFlown(); });
    return flight->Play();
  }
};
DESCRIBE(PiggyTurn)
