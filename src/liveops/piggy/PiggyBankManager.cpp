/*
 * Keeps the player's place in the row of banks and decides when it changes. Stars become coins
 * through CountStars and IncreaseProgress, BreakBank moves on to the next bank, and CheckWeek
 * clears an expired row. Level and progress live in playerData, while the banks are loaded from
 * the economy, so either can change under the other; that is why indices and progress are clamped.
 * Whoever alters the player's data finishes with Changed.
 */
#include "liveops/piggy/PiggyBankManager.h"

#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/time/Clock.h"
#include "level/core/InGameEvents.h"
#include "level/core/ScoreManager.h"
#include "level/endings/WinSteps.h"
#include "level/files/LevelDataHelper.h"
#include "liveops/notifications/MobileNotification.h"
#include "liveops/notifications/NotificationManager.h"
#include "store/catalogue/Products.h"

DESCRIBE(PiggyBankManager, CurrentLevel, CurrentProgress, IsPiggyEnd, IsPiggyFull, IsClaimable, IsPiggyActive,
         PiggyWillShow, IsTutorialShown, GetBankCount, StarMultiplier, IncreaseProgress, IncreasedProgressAmount, Claim,
         ClaimDue, OpenPopup, CheckWeek, SetProgressSafely, SetLevelSafely, CompletePiggy, FreshStart, TestChange,
         TestClaimInout, TestGameWinInOuts)
DESCRIBE(StarMultipliers, normalMultiplier, hardMultiplier, inflationPerConcept)

using Key = PlayerPrefsEnums;
static const Table<StarMultipliers> builtInMultipliers{"liveops/piggy/StarMultipliers.json"};

PiggyBankManager::PiggyBankManager()
    : playerData(Key::PiggyLevel, Key::PiggyProgress, Key::PiggyExpireTimeStamp, Key::IsPiggyTutorialShown),
      starMultipliers(*builtInMultipliers) {
  playerData.Fetch();
  LoadBanks();
  // Comes last, since whether the bank is full depends on both the fetched progress and the loaded
  // banks.
  CancelReminderUnlessFull();
}

// Saves before it raises the event, so listeners hear only of what has been stored.
void PiggyBankManager::Changed() {
  playerData.Save();
  CancelReminderUnlessFull();
  OnPiggyBankUpdated.Raise();
}
void PiggyBankManager::CancelReminderUnlessFull() {
  if (!IsPiggyFull()) MobileNotification::CancelNotification(NotificationName::Piggy_Free_Finish);
}

// --- the row of banks

// The first that is sold is the store's first product, and so on, whatever the economy calls them.
static void SetProducts(std::vector<PiggyBank>& rows) {
  auto row = rows.begin();
  for (auto& product : Products::All()) {
    if (product.Family() != ProductFamily::PiggyBank) continue;
    // The search goes on behind the last bank that got a product. With rows free, sold, sold, the
    // first two products go to rows 1 and 2, and a third finds no row and ends it.
    row = std::find_if(row, rows.end(), [](auto& bank) { return !bank.IsFree; });
    if (row == rows.end()) return;
    (row++)->PackageId = product.id;
  }
}
void PiggyBankManager::LoadBanks() {  // one without room would be sold for nothing
  auto& economy = *EditorClassInitializer::Instance;
  int next = StaticPlayerPref::LastOpenedLevel() + 1;
  concept_ = economy.GetConceptIndexFromLevel(next);
  banks.clear();
  auto rows = economy.GetCurrentConceptEconomySource(next).piggyBanks;
  // Done before rows without room are dropped: such a row still uses up its product, so the ones
  // after it keep theirs.
  SetProducts(rows);
  for (auto& row : rows) {
    if (row.Rewards.empty()) continue;
    // The first reward is the amount from which the bank can be bought, the last the one that
    // fills it. With a single reward the two are equal.
    PiggyBankData bank{row.Rewards.front().amount, row.Rewards.back().amount, row.IsFree, row.PackageId};
    if (bank.HardReward > 0) banks.push_back(bank);
  }
}
void PiggyBankManager::FetchAndSetEconomy() {
  LoadBanks();
  OnPiggyBankUpdated.Raise();
}
static auto sceneLoaded = SceneManagement::SceneLoaded.Always([](SceneType scene) {
  auto& piggy = *PiggyBankManager::Instance;
  if (scene == SceneType::Level) piggy.CoinsHaveFlown();
  if (scene != SceneType::Map) return;
  // The week comes first, so that the update raised by the next call already tells of the new row.
  piggy.CheckWeek();
  piggy.FetchAndSetEconomy();
});
static auto newEconomy =
    EditorClassInitializer::EconomyChanged.Always([] { PiggyBankManager::Instance->FetchAndSetEconomy(); });

// The reference points into the row, so it must not be kept across LoadBanks. With an empty row it
// is a default bank, whose room is 1.
const PiggyBankData& PiggyBankManager::GetBankData(int index) const {
  static const PiggyBankData none;
  return banks.empty() ? none : banks[std::size_t(std::clamp(index, 0, GetBankCount() - 1))];
}

int PiggyBankManager::FindBank(const std::string& productId) const {
  auto bank = std::ranges::find(banks, productId, &PiggyBankData::PackageId);
  return bank == banks.end() ? -1 : int(bank - banks.begin());
}

bool PiggyBankManager::IsClaimable() const {
  auto& bank = CurrentBank();
  // With amounts of 500 and 1000, a progress of 600 is enough for a sold bank but not for a free
  // one. The end is tested first, because the last bank then still counts as current, with full
  // progress.
  return !IsPiggyEnd() && playerData.Progress >= (bank.IsFree ? bank.HardReward : bank.SoftReward);
}

// --- whether it is there
bool PiggyBankManager::IsPiggyActive() const {
  return isSwitchedOn && !IsPiggyEnd() &&
         StaticPlayerPref::LastOpenedLevel() >= StaticGameVariables::PiggyOpeningLevel();
}
bool PiggyBankManager::PiggyWillShow() const {
  static constexpr int piggyFullAnimationLimit = 2;
  return IsPiggyActive() && fullCounter < piggyFullAnimationLimit;
}
void PiggyBankManager::SetTutorialShown() {
  playerData.IsTutorialShown = true;
  Changed();
}
bool PiggyBankManager::TakeTurnToOpen(bool areCoinsNew) {
  if (!IsPiggyActive()) return false;
  // The flag is set only if the bank is full, thanks to the short circuit; a second call for the
  // same bank then finds it taken.
  bool isFullAnew = IsPiggyFull() && !std::exchange(isPopupAlreadyShown, true);
  return isFullAnew || (areCoinsNew && !IsTutorialShown());
}

// --- from levels
int PiggyBankManager::StarMultiplier() const {
  bool isHard = LevelDataHelper::IsHardLevel(StaticPlayerPref::CurrentLevel());
  int coins = isHard ? starMultipliers.hardMultiplier : starMultipliers.normalMultiplier;
  static constexpr float most = 1e8f;  // fills any bank
  // Capped while still a float, because converting one beyond the range of int is undefined. With
  // 10 coins, an inflation of 1.5 and band 2 it is 10 * 2.25 = 22.5, cut to 22.
  return int(std::min(most, float(coins) * std::pow(starMultipliers.inflationPerConcept, float(concept_))));
}

// The stars are known with the won level. The bonus after it may bring one more.
void PiggyBankManager::CountStars(int stars) {
  // Takes totals, not gains: 2 stars at the win and 3 after the bonus count as 2 and then 1. A
  // lower total brings nothing but is remembered.
  int more = stars - std::exchange(starsOfWin, stars);
  if (more > 0) IncreaseProgress(more * StarMultiplier());
}
static auto won = InGameEvents::LevelWon.Always([] {
  auto& piggy = *PiggyBankManager::Instance;
  // Forgets the total of the level before, which would otherwise be subtracted from this one.
  piggy.CountStars(0);
  piggy.CountStars(ScoreManager::Instance->IncreasedStarAmount);
});
static auto afterBonus = TickCalculateCoinForWin::OnCalculateCoinForWin.Always(
    [](int) { PiggyBankManager::Instance->CountStars(ScoreManager::Instance->IncreasedStarAmount); });

void PiggyBankManager::IncreaseProgress(int coins) {
  // Before the coins are added, or a week found to be over later would take them along.
  CheckWeek();
  if (!IsPiggyActive()) return;
  int before = playerData.Progress;
  // From 950 with room for 1000, 100 coins bring 50. The outer max matters when a new economy has
  // made the bank smaller: 900 coins in a bank for 800 stay 900.
  playerData.Progress = std::max(before, std::min(before + coins, CurrentBank().HardReward));
  int gain = playerData.Progress - before;
  if (gain == 0) return;
  increasedCoins += gain;
  Changed();
  // By tomorrow it must still be there.
  if (IsPiggyFull() && RemainingTime() > TimeSpan::Days(1)) NotificationManager::SetPiggyNotification();
}
void PiggyBankManager::CoinsHaveFlown() {
  increasedCoins = 0;
  OnPiggyBankUpdated.Raise();
}

// --- breaking it
void PiggyBankManager::BreakBank() {
  ++playerData.Level;
  // The level is already raised here. Behind the last bank, CurrentBank still returns that last
  // one, so it is shown as full.
  playerData.Progress = IsPiggyEnd() ? CurrentBank().HardReward : 0;
  Begin();
  // Must follow Begin, which clears this flag.
  IsPiggyJustClaimed = true;
  Changed();
}
// Resets only what is kept outside playerData; callers go on to Changed.
void PiggyBankManager::Begin() {
  increasedCoins = fullCounter = 0;
  isPopupAlreadyShown = IsPiggyJustClaimed = false;
}

void PiggyBankManager::OpenPopup() {
  if (!IsPiggyActive()) return;
  // A full bank that the player opens by hand counts as shown too, so TakeTurnToOpen won't bring
  // it again.
  isPopupAlreadyShown |= IsPiggyFull();
  auto& windows = *WindowManager::Instance;
  windows.OpenWindow(windows.PiggyBankPopup, WindowOpenOrders::TopPriority, false, true);
}

// --- the week
static bool IsSeen() {
  auto windows = WindowManager::Instance;
  return windows && windows->IsOpen(windows->PiggyBankPopup);
}
void PiggyBankManager::CheckWeek() {
  // Leaves without marking the week as checked while the time is due or the window is open, so a
  // later call tries again.
  if (isWeekChecked || Clock::IsNetworkTimeDue() || IsSeen()) return;
  // Set before Changed raises its event: a listener that asks again returns at once.
  isWeekChecked = true;
  // Saved here because Changed isn't reached if the week is still running.
  if (playerData.CorrectEnd()) playerData.Save();
  if (!playerData.IsExpired()) return;
  playerData.ClearData();
  Begin();
  Changed();
}

// --- for the cloud save
void PiggyBankManager::SavePlayerData(const RewardingSystems::PlayerDataWithProgress& restored) {
  playerData.TakeFrom(restored);
  isWeekChecked = false;  // it may be of another week
  FetchAndSetEconomy();   // of the restored level
  Begin();
  // Last, as its look at the reminder needs the restored progress together with the reloaded
  // banks.
  Changed();
}

// --- for testers and journeys
void PiggyBankManager::SetProgressSafely(int coins) {
  playerData.Progress = std::clamp(coins, 0, CurrentBank().HardReward);
  fullCounter = 0;  // a full one shows itself again
  Changed();
}
void PiggyBankManager::SetLevelSafely(int bank) {
  // The count itself is allowed: one place behind the last bank means that all are broken.
  playerData.Level = std::clamp(bank, 0, GetBankCount());
  // Goes through the clamp again, since the other bank may have less room: 900 coins become 500 in
  // a bank for 500.
  SetProgressSafely(IsPiggyEnd() ? CurrentBank().HardReward : playerData.Progress);
}
void PiggyBankManager::FreshStart() {
  playerData.FreshStart();
  Begin();
  Changed();
}
void PiggyBankManager::TestChange() {
  isWeekChecked = false;
  CheckWeek();
}
