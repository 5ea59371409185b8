/*
 * Listens to each change that PlayerPrefsManager reports and turns the ones that matter into
 * events. React reads the new value from the store instead of using the text it is sent. The coin
 * counter has its own switch, which the locking methods and the override scope turn, and the
 * bypass scope silences React altogether.
 */
#include "foundation/prefs/PlayerPrefsActions.h"

#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/rewards/GiftType.h"
#include "foundation/time/Clock.h"

DESCRIBE(PlayerPrefsActions, coinTextAutoUpdate, bypassSetActions, HalfHarvestTimeControl, CoinTextAutoUpdate,
         SetCoinTextAutoUpdate, LockAutoCoinUpdateAndGetFinalCoinAmount, UnlockAutoCoinUpdate)

using Key = PlayerPrefsEnums;

static int Now(Key key) { return PlayerPrefsManager::GetPrefValue<int>(key); }

const Connection PlayerPrefsActions::reaction = PlayerPrefsManager::PlayerPrefsSetActions.Always(
    [](Key changed, std::string, std::string, PlayerPrefsEntryType) { Instance->React(changed); });

static bool IsAmountOfTool(Key key) {
  // Tools are looked up in the table of gifts, so React needs no case of its own for each of them.
  return std::ranges::any_of(stockedGifts, [key](auto& gift) { return gift.IsTool() && gift.amount == key; });
}

void PlayerPrefsActions::React(Key changed) {
  if (bypassSetActions) return;
  switch (changed) {
    case Key::lastOpenedLevel:
      ShowHarvestButton.Raise(Now(changed) >= Now(Key::harvestTutorialLevel));
      LastOpenedLevelChanged.Raise(Now(changed));
      break;
    case Key::inGameSoundStatus:
    case Key::musicStatus:
      SwitchSound.Raise(StaticPlayerPref::IsMusicOn(), Now(Key::inGameSoundStatus) == 1);
      break;
    case Key::coinTotal:
      if (coinTextAutoUpdate) ShowCoins.Raise(Now(changed));
      break;
    case Key::harvestedFromLevel:
      if (Now(changed) == LatestAvailableLevel.Ask() || Now(changed) == HighestHarvestLevel.Ask())
        NewestLevelHarvested.Raise();
      break;
    case Key::harvestBoostStartTime:
      // HalfHarvestTimeControl sets this value back to 0, which leads here once more; the 0 ends
      // it.
      if (int hours = Now(changed)) HalfHarvestTimeControl(hours);
      break;
    default:
      if (IsAmountOfTool(changed)) BoosterAmountsChanged.Raise();
      break;
  }
}

void PlayerPrefsActions::SetCoinTextAutoUpdate(bool isOn) {
  // Nothing is shown if the switch is already as wanted. Turning it on shows the balance at once,
  // to make up for changes in the meantime.
  if (coinTextAutoUpdate == isOn) return;
  coinTextAutoUpdate = isOn;
  if (isOn) ShowCoins.Raise(Now(Key::coinTotal));
}
int PlayerPrefsActions::LockAutoCoinUpdateAndGetFinalCoinAmount(int coinsToAdd) {
  // The switch has to be off before the coins are added, or the addition itself would show the new
  // balance.
  SetCoinTextAutoUpdate(false);
  PlayerPrefsManager::AddValueToPrefValue<int>(Key::coinTotal, coinsToAdd);
  return Now(Key::coinTotal);
}
void PlayerPrefsActions::UnlockAutoCoinUpdate() {
  coinTextAutoUpdate = true;
  // Shown even if the switch was on already, unlike in SetCoinTextAutoUpdate.
  ShowCoins.Raise(Now(Key::coinTotal));
}

void PlayerPrefsActions::HalfHarvestTimeControl(int hours) {
  auto runningEnd = StaticPlayerPref::HarvestBoostDateTime();  // without a boost: now, so this is read first
  auto now = Clock::UtcNow();
  bool isRunning = runningEnd > now;
  HalfTimeFastForwardAvailable.Raise(!isRunning);
  // A running boost is made longer: with one hour left, two more make it end in three hours.
  // Otherwise the hours count from now.
  StaticPlayerPref::SetHarvestBoostDateTime((isRunning ? runningEnd : now) + TimeSpan::Hours(hours));
  PlayerPrefsManager::SetPrefValue<int>(Key::harvestBoostStartTime, 0);
}

PlayerPrefsActions::OverrideCoinAutoUpdateScope::OverrideCoinAutoUpdateScope(bool isOn)
    : initialValue(actions->CoinTextAutoUpdate()) {
  actions->SetCoinTextAutoUpdate(isOn);
}
PlayerPrefsActions::OverrideCoinAutoUpdateScope::~OverrideCoinAutoUpdateScope() {
  // If the counter was on before and is off now, this also shows the current balance.
  if (actions) actions->SetCoinTextAutoUpdate(initialValue);
}

PlayerPrefsActions::BypassSetActionsScope::BypassSetActionsScope() { actions->bypassSetActions = true; }
PlayerPrefsActions::BypassSetActionsScope::~BypassSetActionsScope() {
  // Changes made during the bypass aren't reported afterwards.
  if (actions) actions->bypassSetActions = false;
}
