// What always follows when certain stored values change: the coin counter shows the new balance, the sound obeys its
// switches, a boost that was won begins. Screens and managers take part through the events here.
#pragma once
#include "engine/Service.h"
#include "foundation/prefs/PlayerPrefsEnums.h"

class PlayerPrefsActions : public Entity {
 public:
  static inline Service<PlayerPrefsActions> Instance;

  // --- for those who show it or let it be heard
  static inline Event<void(int coins)> ShowCoins;             // in the coin counter, at once
  static inline Event<void(bool isShown)> ShowHarvestButton;  // the one of the tutorial
  static inline Event<void(int level)> LastOpenedLevelChanged;
  static inline Event<void(bool isMusicOn, bool isSoundOn)> SwitchSound;
  static inline Event<> BoosterAmountsChanged;  // of those used within a level
  static inline Event<> NewestLevelHarvested;   // the wait for new levels is shown from now on
  static inline Event<void(bool isAvailable)> HalfTimeFastForwardAvailable;  // of the harvest timer

  // --- what the map answers; 0 without one
  static inline Event<int()> LatestAvailableLevel;
  static inline Event<int()> HighestHarvestLevel;  // among the fields that can be harvested

  void InitializeAllActions() { SetCoinTextAutoUpdate(true); }  // whenever the store is initialized

  // While it is off, the coin counter keeps what it shows: coins are still flying there.
  bool CoinTextAutoUpdate() const { return coinTextAutoUpdate; }
  void SetCoinTextAutoUpdate(bool isOn);
  int LockAutoCoinUpdateAndGetFinalCoinAmount(int coinsToAdd);
  void UnlockAutoCoinUpdate();

  void HalfHarvestTimeControl(int hours);  // for so long, or so much longer, harvests take half their time

  class OverrideCoinAutoUpdateScope {
   public:
    explicit OverrideCoinAutoUpdateScope(bool isOn);
    ~OverrideCoinAutoUpdateScope();
    OverrideCoinAutoUpdateScope(const OverrideCoinAutoUpdateScope&) = delete;

   private:
    Ref<PlayerPrefsActions> actions = &*Instance;
    bool initialValue;
  };
  // Nothing of the above happens while it lives. The end of any such scope ends them all.
  class BypassSetActionsScope {
   public:
    BypassSetActionsScope();
    ~BypassSetActionsScope();
    BypassSetActionsScope(const BypassSetActionsScope&) = delete;

   private:
    Ref<PlayerPrefsActions> actions = &*Instance;
  };

 private:
  static const Connection reaction;
  void React(PlayerPrefsEnums changed);
  bool coinTextAutoUpdate = true, bypassSetActions = false;
};
