#include "level/endings/AfterLevel.h"

#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/FireEventAndRemoteManager.h"

DESCRIBE(AfterLevel, isNewLevelCompleted, playerIconCanMove, harvestTutorial, harvestHaltLevelButtons)

void AfterLevel::OweCoins(int coins) {
  auto remote = FireEventAndRemoteManager::Instance;
  if (!remote || remote->IsLevelWinCoinGainEnabled()) owedLevelCoins = owedLevelCoins + coins;
}

void AfterLevel::PayOwedCoins() {
  PlayerPrefsManager::AddValueToPrefValue(PlayerPrefsEnums::coinTotal, owedLevelCoins.Get());
  owedLevelCoins = 0;
}
