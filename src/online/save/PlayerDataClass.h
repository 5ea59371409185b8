// The player's progress as one file, which follows him to his other devices.
//
//   auto file = PlayerDataClass::Read(text);
//   auto own = PlayerDataClass::LoadFromPrefs();
//   if (file && PlayerDataClass::IsFileNewer(own, *file)) file->SaveToPrefs();
//
// Lives, crowns and settings belong to the device and aren't part of it.
//
// Which copy is newer? The one that is further. If both are as far, their marks tell: a device's copy gets another mark
// whenever what the player has changes, and the file lists the marks of all copies whose place it has taken. Say phone
// and file have mark 1. On the tablet, which takes the file, he wins a rocket (mark 2) and saves: now the file has mark
// 2, in place of 1, and the phone takes it. But if he has won something on the phone meanwhile, that has mark 3, which
// the file doesn't list: then the phone's copy takes the file's place.
#pragma once
#include "foundation/common/ListSerializedDictionary.h"
#include "foundation/prefs/LevelStarsDictionary.h"
#include "foundation/rewards/GiftType.h"
#include "liveops/piggy/PiggyBankManager.h"
#include "liveops/records/PlayerData.h"
#include "liveops/records/TakenBesideRoad.h"
#include "liveops/treasure/EndlessTreasureManager.h"
#include "online/save/PaidGoods.h"

using PlayerConsumableDataDictionary = ListSerializedDictionary<GiftType, int>;

class PlayerDataClass {
 public:
  PlayerDataClass() {}
  int lastOpenedLevel = 0, lastOpenedMiniGameLevel = 0;
  bool removeAds = false, isTestUser = false;
  EndlessTreasurePlayerData endlessTreasureData;
  RewardingSystems::PlayerDataWithProgress piggyData;
  RewardingSystems::PlayerDataWithProgressAndClaim battlePassData;
  LevelStarsDictionary levelStars;                // of the levels up to the last opened one
  PlayerConsumableDataDictionary boosterAmounts;  // with what is still owed for all that it shows as won or claimed
  TakenBesideRoad taken;                          // all of it, if the copy doesn't say
  std::vector<PaidGoods> paid;                    // which are among the amounts
  BanksAskedFor banksAskedFor;
  int mark = 0;               // see above
  std::vector<int> replaced;  // in a file: the marks of the copies whose place it has taken

  static PlayerDataClass LoadFromPrefs();  // what this device has now

  // In place of what this device has, all in one frame. What the copy lacks stays as it is; what was paid for, an end
  // to ads, a paid pass and a tester's rights are only ever gained.
  void SaveToPrefs() const;
  void SavePaidToPrefs() const;  // only what was paid for and this device lacks

  std::string Write() const;                                          // as JSON, to be read by people, too
  static std::optional<PlayerDataClass> Read(std::string_view json);  // none if it is damaged or makes no sense
  void KeepPaid(const PlayerDataClass& former);  // this copy takes its place: what was paid for stays
  bool Clean();                                  // takes out what makes no sense; false if that is all of it

  int TotalStars() const;
  // The one of the two that is further: by levels, then stars, then mini games. If they are equal, the first.
  static const PlayerDataClass& SelectUpToDate(const PlayerDataClass& first, const PlayerDataClass& second);

  // Whether the player's file takes the place of what this device has.
  static bool IsFileNewer(const PlayerDataClass& own, const PlayerDataClass& file);
  static void MarkChanges();  // of this device, before it is compared
  // This copy takes the place of the player's file. A pass that was bought for a season that hasn't begun here yet
  // stays.
  void Replace(const PlayerDataClass& file);

 private:
  void SaveAmounts() const;
  void KeepPass(const PlayerDataClass& former);
};
