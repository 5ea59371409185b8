/*
 * Runs the season on one stored record, playerData. IncreaseProgress fills the current stage with
 * keys, CheckForStageComplete turns a full one into an open stage, and ClaimReward marks a side
 * and owes its goods. All three ask CheckSeason first, so that nothing is added to a season that
 * is over. EndSeason turns the leftovers into owed goods before it clears the record, and the
 * ended window gives them later. Windows and the map's button follow through OnDataChanged.
 */
#include "liveops/pass/BattlePassManager.h"

#include "analytics/EventManager.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Text.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "liveops/events/LifeController.h"
#include "liveops/pass/BattlePassMapButton.h"

DESCRIBE(BattlePassManager, LastOpenedStageLevel, CurrentKeyAmount, IncreasedKeyAmount, CheckForStageComplete,
         IsStageClaimed, CanClaim, ClaimReward, HasAnyUnclaimedGift, CheckSeason, PreviousRewards,
         IsPaidBattlePassBought, CanBuy, BattlePassBuy, purchaseState, IsBattlePassJustPurchased,
         OpenBattlePassPurchasePopup, OpenBattlePassInfoPopup, IsAvailable, LevelControl, BarCondition, IsTutorialShown,
         SetTutorialShown, IncreaseProgress, SetKeyProgress, SetLastOpenedLevel, CompleteBattlePass, FreshStart,
         ToggleVipStatus, ClaimAll, SkipTutorial, TestMapInOut)

using Key = PlayerPrefsEnums;

BattlePassManager::BattlePassManager()
    : playerData(Key::battlePassLastOpenStage, Key::battlePassKeyAmount, Key::BattlePassExpireTimeStamp,
                 Key::IsBattlePassTutorialShown, Key::ClaimedBattlePassStages) {
  playerData.Fetch(int(Stages().size()));
}

void BattlePassManager::Changed() {
  // Saved before the event, so listeners react to what is already stored.
  playerData.Save();
  OnDataChanged.Raise();
}

// --- whether it is there
bool BattlePassManager::IsAvailable() const {
  auto remote = FireEventAndRemoteManager::Instance;
  // Without a successful fetch the pass counts as switched on, so players who are offline keep it.
  // After one, only the word "true" does.
  bool isSwitchedOn = !remote || !remote->IsFetchSuccessful() ||
                      IsWord(FireEventAndRemoteManager::RemoteConfigGetValue("IsBattlePassAvailable"), "true");
  return isSwitchedOn && !Stages().empty();
}
bool BattlePassManager::LevelControl() const {
  return StaticPlayerPref::LastOpenedLevel() >= StaticGameVariables::BattlePassOpeningLevel();
}
bool BattlePassManager::BarCondition() const { return CanBuy() && IsTutorialShown(); }

void BattlePassManager::SetTutorialShown() {
  playerData.IsTutorialShown = true;
  Changed();
}
void BattlePassManager::SetBattlePassDataForTutorial() {
  if (playerData.Level > 0) return;
  OpenStage();
  Changed();
}

// --- the track
const std::vector<BattlePassData>& BattlePassManager::Stages() const {
  int next = StaticPlayerPref::LastOpenedLevel() + 1;
  return EditorClassInitializer::Instance->GetCurrentConceptEconomySource(next).battlePass;
}
// Capped because the list is looked up by the player's level and may be shorter than when Level
// was stored: 30 opened of 25 count as 25.
int BattlePassManager::LastOpenedStageLevel() const { return std::min(playerData.Level, int(Stages().size())); }

const BattlePassData& BattlePassManager::CurrentStage() const {
  static const BattlePassData none;
  auto& stages = Stages();
  // The count of open stages is also the index of the next: with 3 open, stages[3] is the fourth.
  // With all open it stays at the last.
  return stages.empty() ? none : stages[std::min(std::size_t(LastOpenedStageLevel()), stages.size() - 1)];
}
float BattlePassManager::Fill(int keys) const {
  int needed = CurrentStage().requiredKey;
  // A stage without required keys, such as the chest, shows a full bar, which also avoids a
  // division by zero.
  return needed > 0 ? std::min(1.0f, float(keys) / float(needed)) : 1;
}

void BattlePassManager::IncreaseProgress(int keys) {
  // One level earlier than LevelControl: with opening level 20, keys count from LastOpenedLevel
  // 19, so the win of level 20 can already bring some.
  bool isOpen = StaticPlayerPref::LastOpenedLevel() + 1 >= StaticGameVariables::BattlePassOpeningLevel();
  if (!isOpen || !IsAvailable()) return;
  CheckSeason();
  int before = playerData.Progress;
  // Keys beyond the stage's need are dropped: 8 + 5 with 10 required gives 10, and increasedKeys
  // becomes 2. The outer max keeps stored progress from shrinking when the stage needs less than
  // is already there.
  playerData.Progress = std::max(before, std::min(before + keys, CurrentStage().requiredKey));
  increasedKeys = playerData.Progress - before;
  // No event here: listeners hear of it in KeysHaveFlown, once the keys have arrived.
  playerData.Save();
}
void BattlePassManager::KeysHaveFlown() {
  increasedKeys = 0;
  OnDataChanged.Raise();
}

bool BattlePassManager::IsStageDue() const {
  return LastOpenedStageLevel() < int(Stages().size()) && CurrentKeyAmount() >= CurrentStage().requiredKey;
}
void BattlePassManager::OpenStage() {
  playerData.Progress = 0;
  int all = int(Stages().size());
  // Opens one stage, and with it those that follow and need no keys. Of 10 stages with a free
  // chest at the end, level 8 goes to 9, finds the chest and goes on to 10. The bound is needed,
  // since CurrentStage stays at the chest then and the loop would never end. Saving is left to the
  // caller.
  do ++playerData.Level;
  while (playerData.Level < all && CurrentStage().requiredKey == 0);
}
bool BattlePassManager::CheckForStageComplete() {
  CheckSeason();
  if (!IsStageDue()) return false;
  OpenStage();
  Changed();
  return true;
}

// --- claims
static const std::vector<GiftAmount>& SideOf(const BattlePassData& stage, bool isFree) {
  return isFree ? stage.freeBattlePass : stage.paidBattlePass;
}
bool BattlePassManager::IsStageClaimed(int stage, bool isFree) const {
  return playerData.IsStageClaimed(stage, isFree);
}
// The range is tested first, since the stage is used as an index further on.
bool BattlePassManager::CanClaim(int stage, bool isFree) const {
  return stage >= 0 && stage < LastOpenedStageLevel() && !IsStageClaimed(stage, isFree) &&
         (isFree || IsPaidBattlePassBought()) && !SideOf(Stages()[std::size_t(stage)], isFree).empty();
}

void BattlePassManager::ReportClaim(const std::vector<GiftAmount>& gifts, const char* side) const {
  for (auto& gift : gifts)
    EventManager::EarnVirtualCurrency("BattlePass", NameOf(gift.type), gift.amount, LastOpenedStageLevel(), side);
}
std::string BattlePassManager::ClaimReward(int stage, bool isFree) {
  CheckSeason();
  if (!CanClaim(stage, isFree)) return "";
  auto side = isFree ? "Free" : "Paid";
  auto what = Format("BattlePass {0} {1}", stage, side);
  auto& gifts = SideOf(Stages()[std::size_t(stage)], isFree);
  playerData.UpdateClaimData(stage, isFree, true);
  Goods::OweWithProgress(what, gifts);
  Changed();
  if (!IsChest(stage)) ReportClaim(gifts, side);
  return what;
}

std::vector<GiftAmount> BattlePassManager::UnclaimedRewards() const {
  std::vector<GiftAmount> all;
  for (int stage = 0; stage < LastOpenedStageLevel(); ++stage)
    for (bool isFree : {true, false}) {
      auto& gifts = SideOf(Stages()[std::size_t(stage)], isFree);
      if (CanClaim(stage, isFree)) all.insert(all.end(), gifts.begin(), gifts.end());
    }
  return all;
}

// --- the season
void BattlePassManager::CheckSeason() {
  // While the pass is unavailable its season stays as it is; only SavePlayerData goes past this
  // test.
  if (IsAvailable()) EndSeasonIfOver();
}

static constexpr auto ended = "BattlePassEnded ";  // and when

// What is left over is owed in the frame in which its stages close.
void BattlePassManager::EndSeasonIfOver() {
  ReckonPaidTime();
  // The end is corrected before it is compared with the time, or a wrong one could close the
  // season.
  if (playerData.CorrectEnd()) playerData.Save();
  if (playerData.IsExpired(IsPaidBattlePassBought())) EndSeason();
}
void BattlePassManager::EndSeason() {
  // Stages whose keys are there but which nobody has opened yet are opened now, so their goods
  // count as left over. Before the tutorial nothing is owed.
  if (IsTutorialShown()) {
    while (IsStageDue()) OpenStage();
    // Must come before ClearData and before the pass is taken back, because CanClaim reads the
    // claims and the ownership.
    auto left = UnclaimedRewards();
    if (!left.empty()) Goods::OweUntilSettled(Format("{0}{1}", ended, playerData.ExpireTime.UnixSeconds()), left);
  }
  playerData.ClearData();
  increasedKeys = 0;
  if (IsPaidBattlePassBought()) BattlePassPurchasedActions(false);
  else OnDataChanged.Raise();
  OpenEndedPopup();
}
void BattlePassManager::OpenEndedPopup() {
  auto scenes = SceneManagement::Instance;
  auto windows = WindowManager::Instance;
  // A season can end while no window can open. The goods stay owed, and BattlePassEndedTurn calls
  // this again on the map.
  if (!scenes || !scenes->isSceneFocused || !windows || PreviousRewards().empty()) return;
  windows->OpenWindow(windows->battlePassEndedPopup, WindowOpenOrders::NormalPriority, false, true);
}

std::string BattlePassManager::PreviousRewards() {
  for (auto& what : Goods::Unsettled(ended))
    if (!Goods::Owed(what).empty()) return what;
  return "";
}
bool BattlePassManager::IsEndedSeason(const std::string& what) { return what.starts_with(ended); }
static auto settle = Closed(Popups::Popup_BattlePassPreviousRewardsClaim).Always([](Ref<Object>, WindowEnd how) {
  // A window that was never shown settles nothing, so its goods bring it back later.
  if (how == WindowEnd::NeverShown) return;
  for (auto& what : Goods::Unsettled(ended)) Goods::Settle(what);
});

static auto sceneLoaded = SceneManagement::SceneLoaded.Always([](SceneType scene) {
  // Keys whose flight was never played count as arrived once a level loads.
  if (scene == SceneType::Level) BattlePassManager::Instance->KeysHaveFlown();
  if (scene == SceneType::Map) BattlePassManager::Instance->CheckSeason();
});

// --- for the cloud save
// The restored copy says what its season leaves, also if that has ended here.
static void ForgetRewardsOf(DateTime end) {
  // Must be built exactly as in EndSeason, or the season's entry isn't found.
  auto what = Format("{0}{1}", ended, end.UnixSeconds());
  for (auto& gift : Goods::Owed(what)) Goods::StrikeOut({what}, gift.type);
  Goods::Settle(what);
}

// Who has the paid side of stage 0 has bought the pass, for as long as its season lasts.
void BattlePassManager::SavePlayerData(const RewardingSystems::PlayerDataWithProgressAndClaim& restored) {
  // This device's season is closed first, while its leftovers can still be read; TakeFrom
  // overwrites them.
  EndSeasonIfOver();
  if (restored.ExpireTime > playerData.ExpireTime) EndSeason();  // the network's time may still be on its way
  bool isOwned = IsPaidBattlePassBought();
  // A pass owned here isn't given up for a copy whose season is over.
  if (isOwned && restored.IsExpired(true)) return;
  ForgetRewardsOf(restored.ExpireTime);
  playerData.TakeFrom(restored);
  bool isBought = restored.IsStageClaimed(0, false);
  // isOwned was read before TakeFrom, so this compares the device's state with the copy's and acts
  // only on a change.
  if (isBought != isOwned) BattlePassPurchasedActions(isBought);
  else Changed();
  IsBattlePassJustPurchased = false;
  // The restored season may be over as well; its leftovers then become owed here.
  EndSeasonIfOver();
}

void BattlePassManager::ReadAnew() {
  playerData.Fetch(int(Stages().size()));
  increasedKeys = 0;
  IsBattlePassJustPurchased = false;
  // Only the limit of lives is set, from the record just fetched.
  LifeController::Instance->MaxLife =
      IsPaidBattlePassBought() ? LifeController::MaxLifeWithBattlePass : LifeController::InitialMaxLife;
  OnDataChanged.Raise();
}

// --- for testers and journeys
void BattlePassManager::SetKeyProgress(int keys) {
  playerData.Progress = std::clamp(keys, 0, CurrentStage().requiredKey);
  Changed();
}
void BattlePassManager::SetLastOpenedLevel(int stages) {
  playerData.Level = std::clamp(stages, 0, int(Stages().size()));
  // Clamps the keys to the new stage, 8 to 5 if it needs 5, then saves and tells the listeners.
  SetKeyProgress(playerData.Progress);
}
void BattlePassManager::TestMapInOut(int keys) { BattlePassMapButton::FlyKeys(keys); }
void BattlePassManager::FreshStart() {
  playerData.FreshStart();
  BattlePassPurchasedActions(false);
}
void BattlePassManager::ToggleVipStatus() { BattlePassPurchasedActions(!IsPaidBattlePassBought()); }
void BattlePassManager::ClaimAll(bool areClaimed) {
  playerData.ClaimAll(areClaimed);
  Changed();
}
