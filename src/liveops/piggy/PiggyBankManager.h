// The piggy bank: new stars of won levels drop coins into it. There is a row of banks, each with room for more than the
// one before. The first is free once it is full; the others are bought, and can be as soon as enough is in them. To
// break one pays its coins and brings the next. Each Monday, 00:00 UTC, the row begins anew.
//
// Coins are in the bank from the frame on that stores the won level; windows and flights only show it. A broken bank's
// coins are owed in the frame that empties it, until PiggyClaimScreen gives them.
#pragma once
#include "app/popups/Opening.h"
#include "engine/OrderedMap.h"
#include "engine/Service.h"
#include "liveops/records/PlayerData.h"

struct PiggyBankData {
  int SoftReward = 0;  // coins from which on it can be bought
  int HardReward = 1;  // that make it full; never 0
  bool IsFree = false;
  std::string PackageId;  // of the store, if it isn't
};

struct StarMultipliers {  // coins for a star
  int normalMultiplier = 0, hardMultiplier = 0;
  float inflationPerConcept = 1;  // for each band of levels that the player has left behind
  bool IsUsable() const { return normalMultiplier > 0 && hardMultiplier > 0 && inflationPerConcept > 0; }
};

struct BankAskedFor {   // in the store; its receipt may come much later, and to another device
  int Coins = 0;        // that it held
  std::string Week;     // its end; "" if only the receipt tells of it
  std::string Receipt;  // what its coins are owed for; "" until it has come
};
using BanksAskedFor = OrderedMap<std::string, BankAskedFor>;  // by their products, each as it was last

class PiggyBankManager : public Entity {
 public:
  static inline Service<PiggyBankManager> Instance;
  PiggyBankManager();

  // --- the row of banks
  int GetBankCount() const { return int(banks.size()); }
  const PiggyBankData& GetBankData(int index) const;  // beyond the end: the last
  int FindBank(const std::string& productId) const;   // its place; -1 if there is none
  const PiggyBankData& CurrentBank() const { return GetBankData(playerData.Level); }
  int CurrentLevel() const { return playerData.Level; }  // its place, from 0
  int CurrentProgress() const { return playerData.Progress; }
  bool IsPiggyEnd() const { return playerData.Level >= GetBankCount(); }  // all are broken
  bool IsPiggyFull() const { return !IsPiggyEnd() && playerData.Progress >= CurrentBank().HardReward; }
  bool IsClaimable() const;
  void FetchAndSetEconomy();  // the rows of the player's band of levels; what is in the bank stays

  // --- whether it is there
  bool IsPiggyActive() const;  // for this player, now
  bool PiggyWillShow() const;  // in the window of a won level: a full one does so only twice
  void IncreasePiggyFullCounter() { ++fullCounter; }
  bool IsTutorialShown() const { return playerData.IsTutorialShown; }
  void SetTutorialShown();
  // Its window should open by itself: once for each full bank, and for the player's first coins.
  bool TakeTurnToOpen(bool areCoinsNew);

  // --- from levels
  int StarMultiplier() const;                                     // coins that a star of this level brings
  void CountStars(int stars);                                     // new ones of the level being won, so far
  void IncreaseProgress(int coins);                               // what doesn't fit in is lost
  int StarsOfWin() const { return starsOfWin; }                   // of the last one
  int IncreasedProgressAmount() const { return increasedCoins; }  // that haven't flown to the map's button yet
  void CoinsHaveFlown();

  // --- breaking it
  void Claim();                     // as the window's button: breaks a free bank, asks the store for another
  static std::string ClaimDue();    // what coins are owed for that wait to be claimed; "" if there are none
  void OpenClaimScreen();           // on the map, before all other windows, if there are some
  void OpenPopup();                 // likewise, the bank's own window
  bool IsPiggyJustClaimed = false;  // its window shows the change of banks, and takes this back

  // --- the week
  TimeSpan RemainingTime() const { return playerData.RemainingTime(); }
  // Begins the next one if this is over: looked at once in each run, as soon as the network's time has come or can't be
  // had, and not while the bank's window is open. So nobody loses a bank in the middle of a game. The map asks all the
  // time.
  void CheckWeek();

  static inline Event<> OnPiggyBankUpdated;

  // --- for the cloud save
  const RewardingSystems::PlayerDataWithProgress& PlayerDataCopy() const { return playerData; }
  void SavePlayerData(const RewardingSystems::PlayerDataWithProgress& restored);
  static BanksAskedFor AskedFor();
  static void HearOfAskedFor(const BanksAskedFor& elsewhere);

  // --- for testers and journeys
  void SetProgressSafely(int coins);
  void SetLevelSafely(int bank);
  void CompletePiggy() { SetLevelSafely(GetBankCount()); }
  void FreshStart();
  void TestChange();                      // the clock was moved: looks at the week again
  void TestClaimInout();                  // in the open claim screen: the coins only fly
  void TestGameWinInOuts(bool isBounce);  // in the open window of a won level; isBounce: as if it were full

 private:
  friend struct PiggyBankSale;
  friend struct PiggyBankRemoteValues;
  void BreakBank();
  void Begin();  // nothing has happened yet in this bank
  void Changed();
  void LoadBanks();
  void CancelReminderUnlessFull();

  RewardingSystems::PlayerDataWithProgress playerData;
  std::vector<PiggyBankData> banks;
  StarMultipliers starMultipliers;
  int concept_ = 0;  // the band of levels that the banks are for
  bool isSwitchedOn = true, isWeekChecked = false;
  int starsOfWin = 0, increasedCoins = 0;
  int fullCounter = 0;               // won levels that have shown a full bank
  bool isPopupAlreadyShown = false;  // the window, for the full bank
};
