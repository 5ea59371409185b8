#include "map/AfterLevel.h"

#include "app/scenes/SceneSlots.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/FireEventAndRemoteManager.h"

DESCRIBE(AfterLevel, isNewLevelCompleted, playerIconCanMove, harvestTutorial, harvestHaltLevelButtons, LastWonLevelCoin)

static auto payCoins = SceneSlots::MapOpened.Always([](std::string, bool) {
  int coins = std::exchange(AfterLevel::Instance->LastWonLevelCoin, 0);
  auto remote = FireEventAndRemoteManager::Instance;
  bool areCoinsGained = !remote || remote->IsLevelWinCoinGainEnabled();
  if (coins > 0 && areCoinsGained) PlayerPrefsManager::AddValueToPrefValue(PlayerPrefsEnums::coinTotal, coins);
});
