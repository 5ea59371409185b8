// The player's progress as one file, which follows him to his other devices.
//
//   auto file = PlayerDataClass::Read(text);
//   if (file) PlayerDataClass::LoadFromPrefs().MergedWith(*file).SaveToPrefs();
//
// Lives, crowns and settings belong to the device and aren't part of it.
//
// The file says what each device has added to the player's goods: its share. Say he has won 100 coins on the phone. Now
// he wins 50 on the tablet, and spends 30 on the phone before it knows of them: {phone: 70, tablet: 50}. Each device
// replaces only its own share, so both end with 120 coins, whichever is first and however often they save.
//
// What was paid for isn't part of a share: it is listed by its receipts and counts once. So a device's own share is
// what the player has there, less the other shares, less what was paid for. Nobody has to note what was won or spent.
#pragma once
#include "app/goods/OwedBook.h"
#include "foundation/common/ListSerializedDictionary.h"
#include "foundation/prefs/LevelStarsDictionary.h"
#include "foundation/rewards/GiftType.h"
#include "liveops/piggy/PiggyBankManager.h"
#include "liveops/records/PlayerData.h"
#include "liveops/records/TakenBesideRoad.h"
#include "liveops/treasure/EndlessTreasureManager.h"
#include "online/save/PaidGoods.h"

using PlayerConsumableDataDictionary = ListSerializedDictionary<GiftType, int>;
using SharesOfGoods = OrderedMap<std::string, PlayerConsumableDataDictionary>;  // by device; below 0: it has spent more

inline constexpr GiftType keptKinds[]{GiftType::Coin,   GiftType::FreePlay, GiftType::Bomb, GiftType::Disco,
                                      GiftType::Rocket, GiftType::Pickaxe,  GiftType::Rake, GiftType::Paintbucket};
static_assert(std::ranges::all_of(stockedGifts, [](auto& gift) { return std::ranges::count(keptKinds, gift.kind); }),
              "all that is kept in stock follows the player");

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
  std::vector<Debt> ofEndedSeasons;  // what nobody has claimed yet: each device owes it
  SharesOfGoods shares;

  // --- only of a device's copy
  std::string device;                                // the name of its share
  std::vector<PlayerConsumableDataDictionary> sent;  // what the file can have as its share, the latest last

  static PlayerDataClass LoadFromPrefs();  // what this device has now

  // What this device is to have once it has read the player's file: all that was won, bought or spent on either. Only
  // if the two have nothing to do with each other yet, as on a new phone, the one that is further takes the place of
  // the other. What was paid for stays even then, less what was spent of it.
  PlayerDataClass MergedWith(const PlayerDataClass& file) const;

  void NoteSent(bool hasArrived) const;  // to be called before this copy is sent as the file, and once it is

  // In place of what this device has, all in one frame. What the copy lacks stays as it is; an end to ads and a
  // tester's rights are only ever gained.
  void SaveToPrefs() const;

  std::string Write() const;                                          // as JSON, to be read by people, too
  static std::optional<PlayerDataClass> Read(std::string_view json);  // none if it is damaged or makes no sense
  bool Clean();  // takes out what makes no sense; false if that is all of it

  int TotalStars() const;
  // The one of the two that is further: by levels, then stars, then mini games. If they are equal, the first.
  static const PlayerDataClass& SelectUpToDate(const PlayerDataClass& first, const PlayerDataClass& second);
  bool LooksLike(const PlayerDataClass& other) const;  // on the map

 private:
  std::int64_t Paid(GiftType kind) const;  // so much of it was paid for
  std::int64_t Sum(GiftType kind) const;   // that, and all shares
  void CountAmount(GiftType kind);         // from these
  void CountOwnShare();                    // from the amounts
  void BeginShare();                       // under a new name
  bool IsRelatedTo(const PlayerDataClass& file) const;
  bool IsNameTaken(const PlayerDataClass& file) const;
  void MergeProgress(const PlayerDataClass& file);
  void KeepPass(const PlayerDataClass& former);
  void KeepPaid(const PlayerDataClass& copy);
  void SaveGoods(const PlayerDataClass& before) const;
};
