// Looks, in the first levels, whether the server has other rules for ads at the end of levels. Nothing uses it today.
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "level/core/TickBase.h"

class TickEventUpdateInterstitialCheckData : public TickBase {
  Routine Tick() override {
    auto remote = FireEventAndRemoteManager::Instance;
    if (remote && StaticPlayerPref::LastOpenedLevel() <= remote->InterstitialLevelBasedCheckUpperLimit())
      FireEventAndRemoteManager::UpdateInterstitialCheckData("InterstitalFirebaseCheck");
    co_return;
  }
};
DESCRIBE(TickEventUpdateInterstitialCheckData)
