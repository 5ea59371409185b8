// The season pass: each first win of a level brings an acorn ("key"), acorns open stages, and each stage holds
// something for everybody and something for who has bought the pass. It ends with the month (UTC); what was left
// unclaimed is then owed as PreviousRewards, and stage 1 begins at once, whatever windows are open.
//
// All that is won, claimed or bought is stored in the frame of its call: a window only shows it. One that is shown
// again draws itself from here, and listens to OnDataChanged while it shows.
//
//   auto& pass = *BattlePassManager::Instance;
//   while (pass.CheckForStageComplete()) co_await ShowOpenedStage();
//   auto what = pass.ClaimReward(stage, isFree);  // marks it and owes its goods; "" if there is nothing to claim
//   if (!what.empty()) co_await Goods::Give(what, {&InOutRules::battlePassChestGiftFlyInOutRule, picture});
//
// What a window doesn't give flies in at the next visit to the map.
#pragma once
#include "engine/Service.h"
#include "foundation/remote/RewardingSystemsData.h"
#include "liveops/records/PlayerData.h"

enum class BattlePassPurchaseState { Blank, Standart, PlayOnBar, LifeShop };  // from where the pass is bought

class BattlePassManager : public Entity {
 public:
  static inline Service<BattlePassManager> Instance;
  BattlePassManager();

  // --- the track. The last stage is the chest: it takes no acorns and opens with the one before it. The paid side of
  // stage 0 is the pass itself and holds nothing.
  const std::vector<BattlePassData>& Stages() const;
  int LastOpenedStageLevel() const;                             // so many stages are open: 0 to all
  int CurrentKeyAmount() const { return playerData.Progress; }  // acorns for the next one
  const BattlePassData& CurrentStage() const;                   // which they are for; the chest at the end
  float Fill() const { return Fill(CurrentKeyAmount()); }       // of its bar, 0 to 1
  float Fill(int keys) const;
  bool IsChest(int stage) const { return stage + 1 == int(Stages().size()); }
  bool IsStageDue() const;       // its acorns are there: the pass' window opens by itself
  bool CheckForStageComplete();  // opens the next stage if the acorns are there. The chest opens in the same call

  // --- claims
  bool IsStageClaimed(int stage, bool isFree) const;
  bool CanClaim(int stage, bool isFree) const;  // open, not claimed, holds something, and the side is the player's
  std::string ClaimReward(int stage, bool isFree);
  std::vector<GiftAmount> UnclaimedRewards() const;  // of all sides that can be claimed
  bool HasAnyUnclaimedGift() const { return !UnclaimedRewards().empty(); }

  // --- the season
  TimeSpan RemainingTime() const { return playerData.RemainingTime(); }
  void CheckSeason();  // ends it when its time has come; whoever shows the time asks every second
  // What the unclaimed rewards of an ended season are owed for; "" if there are none. The ended window comes by itself,
  // at each visit to the map, until they are given: Goods::Owed(what), Goods::Give(what). However the window closes
  // that gives them, the map gives what hasn't set off.
  static std::string PreviousRewards();
  static bool IsEndedSeason(const std::string& what);  // such rewards are owed for this
  static void OpenEndedPopup();                        // if there are any and the map can be seen

  // --- buying. The purchase itself shows its windows; IsBattlePassJustPurchased tells that it is done.
  static bool IsPaidBattlePassBought();
  bool CanBuy() const;          // not owned yet, and the pass is there
  static void BattlePassBuy();  // does nothing unless CanBuy
  static std::string Price();   // "$12.99"; "" without the store's prices
  BattlePassPurchaseState purchaseState = BattlePassPurchaseState::Blank;
  bool IsBattlePassJustPurchased = false;  // the pass' window takes it back when its locks have fallen

  // --- windows. These put all others aside, which follow as soon as the pass' own has closed.
  void OpenBattlePassPurchasePopup(BattlePassPurchaseState from = BattlePassPurchaseState::Standart);
  void OpenBattlePassInfoPopup();

  // --- whether it is there
  bool IsAvailable() const;   // switched on, with stages
  bool LevelControl() const;  // its first level is won
  bool BarCondition() const;  // it can be offered in other windows
  bool IsTutorialShown() const { return playerData.IsTutorialShown; }
  void SetTutorialShown();
  void SetBattlePassDataForTutorial();  // who has no stage open yet gets the first one

  // --- from levels
  void IncreaseProgress(int keys);
  int IncreasedKeyAmount() const { return increasedKeys; }  // that haven't flown to the map's button yet
  void KeysHaveFlown();

  // --- what is told
  static inline Event<> OnDataChanged;     // stages, claims, the pass or the season: also for the map's button
  static inline Event<> VipStatusChanged;  // bought, or over with its season

  // --- for the cloud save
  RewardingSystems::PlayerDataWithProgressAndClaim PlayerDataCopy() const { return playerData; }
  void SavePlayerData(const RewardingSystems::PlayerDataWithProgressAndClaim& restored);
  void ReadAnew();  // what is stored is another account's now. Nobody gets lives by that

  // --- for testers and journeys
  void SetKeyProgress(int keys);
  void SetLastOpenedLevel(int stages);
  void SkipTutorial() { SetTutorialShown(); }
  void TestMapInOut(int keys);  // they only fly
  void CompleteBattlePass() { SetLastOpenedLevel(int(Stages().size())); }
  void FreshStart();
  void ToggleVipStatus();
  void ClaimAll(bool areClaimed);

 private:
  friend struct SeasonPassSale;
  void EndSeasonIfOver();
  void EndSeason();
  void ReckonPaidTime();
  void BattlePassPurchasedActions(bool isBought);
  void OpenStage();
  void ReportClaim(const std::vector<GiftAmount>& gifts, const char* side) const;
  void Changed();
  RewardingSystems::PlayerDataWithProgressAndClaim playerData;
  int increasedKeys = 0;
};
