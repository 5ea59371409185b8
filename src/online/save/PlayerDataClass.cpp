/*
 * Gathers the device's progress into one copy, writes and reads it as JSON, and puts a copy in
 * place of what the device has. LoadFromPrefs collects the parts from their stores and works out
 * the device's own share once shares are known. SaveToPrefs takes such a snapshot first and
 * compares with it; SaveGoods does the amounts. The stored KnownShares link the two: SaveGoods
 * writes them, NoteSent updates them around a sending, and LoadFromPrefs reads them. The JSON of a
 * copy has neither device nor sent, so only KnownShares keep these.
 */
#include "online/save/PlayerDataClass.h"

#include <nlohmann/json.hpp>

#include "app/goods/Goods.h"
#include "app/goods/OwedBook.h"
#include "engine/Time.h"
#include "foundation/prefs/ConvertPref.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/prefs/TestLevels.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "level/endings/WinSteps.h"
#include "liveops/pass/BattlePassManager.h"

DESCRIBE(PlayerConsumableDataDictionary, keyData, valueData, BeforeWriting, AfterReading)
DESCRIBE(PlayerDataClass, lastOpenedLevel, lastOpenedMiniGameLevel, removeAds, isTestUser, endlessTreasureData,
         piggyData, battlePassData, levelStars, boosterAmounts, taken, paid, banksAskedFor, ofEndedSeasons, shares)

using Key = PlayerPrefsEnums;

// What the copy says was won or claimed, though it still has to fly in.
static std::vector<std::string> HadBefore() {
  std::vector<std::string> found;
  for (auto& debt : OwedBook().Debts)
    if (debt.IsWithProgress) found.push_back(debt.For);
  return found;
}

// Counts what is owed as already had: 100 coins in the prefs and 20 still to fly in make 120.
// SaveGoods relies on finding an amount for each kept kind.
static OrderedMap<GiftType, int> AmountsWithThese() {
  OrderedMap<GiftType, int> amounts;
  for (auto kind : keptKinds) amounts[kind] = PlayerPrefsManager::GetPrefValue<int>(GetPlayerPrefsEnum(kind));
  for (auto& gift : OwedBook().Left(HadBefore()))
    if (auto* amount = amounts.Find(gift.type)) *amount = AddWithinRange(*amount, gift.amount);
  return amounts;
}

// --- the shares, as the file was last read
struct KnownShares {
  std::string device;
  SharesOfGoods shares;
  std::vector<PlayerConsumableDataDictionary> sent;
};
DESCRIBE(KnownShares, device, shares, sent)
static const Stored<std::string> knownShares{"sharesOfGoods"};

static KnownShares LoadShares() {
  try {
    if (knownShares.Exists()) return FromJson<KnownShares>(knownShares.Get());
  } catch (const std::exception& error) {
    Log::Warning("The devices' shares can't be read: {0}", error.what());
  }
  return {};
}
// Until an answer comes, the file may hold one of several shares, so those sent are kept: after 70
// and then 90 without an answer, sent is {70, 90}. When 90 has arrived, the list shrinks to {90}.
// A share equal to the last one isn't added again, so another try doesn't lengthen the list.
void PlayerDataClass::NoteSent(bool hasArrived) const {
  auto known = LoadShares();
  if (known.device != device) return;  // somebody else has signed in meanwhile
  auto* share = shares.Find(device);
  auto own = share ? *share : PlayerConsumableDataDictionary();
  if (hasArrived) known.sent.clear();
  if (known.sent.empty() || ToJson(known.sent.back()) != ToJson(own)) known.sent.push_back(own);
  knownShares = ToJson(known);
}

// Where levels pay no coins, a device that gets the file keeps its own coins, and leaves those in the file alone. Only
// what was paid for is among both.
static const Stored<int> hasOwnCoins{"hasOwnCoins"};

// --- from and to the device
PlayerDataClass PlayerDataClass::LoadFromPrefs() {
  PlayerDataClass data;
  data.lastOpenedLevel = StaticPlayerPref::LastOpenedLevel();
  data.lastOpenedMiniGameLevel = StaticPlayerPref::LastOpenedMiniGameLevel();
  data.removeAds = StaticPlayerPref::RemoveAdsActive();
  data.isTestUser = TestLevels::AreThere();
  data.endlessTreasureData = EndlessTreasureManager::CreateCopyFromPrefs();
  data.piggyData = PiggyBankManager::Instance->PlayerDataCopy();
  data.battlePassData = BattlePassManager::Instance->PlayerDataCopy();
  // A win stores its stars some steps before its level. In order, so that the same is the same text anywhere.
  for (int level = 1; level <= data.lastOpenedLevel; ++level)
    if (int stars = LevelStarController::Instance->TryGetLevelStarValue(level)) data.levelStars[level] = stars;
  for (auto& [kind, amount] : AmountsWithThese()) data.boosterAmounts[kind] = amount;
  data.taken = TakenBesideRoad::LoadFromPrefs();
  data.paid = PaidGoods::Load();
  data.banksAskedFor = PiggyBankManager::AskedFor();
  for (auto& debt : OwedBook().Debts)
    if (BattlePassManager::IsEndedSeason(debt.For) && !debt.Gifts.empty()) data.ofEndedSeasons.push_back(debt);
  auto known = LoadShares();
  // Without a noted share the copy has no device name and no shares, and its amounts are just the
  // device's.
  if (known.sent.empty()) return data;
  data.device = known.device;
  data.shares = known.shares;
  data.sent = known.sent;
  // This must come before CountOwnShare, which takes the share from the amounts: the device's own
  // coins would otherwise be counted into the file.
  if (hasOwnCoins == 1) data.CountAmount(GiftType::Coin);
  data.CountOwnShare();
  return data;
}

// What is still to fly in does so, unless it belongs to a copy whose place the file takes.
void PlayerDataClass::SaveGoods(const PlayerDataClass& before) const {
  // SelectUpToDate returns one of its arguments, so the address tells which. If both are equally
  // far, it is the former copy, and isFurther is false.
  bool isOther = !IsRelatedTo(before), isFurther = &SelectUpToDate(before, *this) == this;
  if (isOther) hasOwnCoins = isFurther && !AreCoinsGained();
  for (auto kind : keptKinds) {
    auto *amount = boosterAmounts.Find(kind), *former = before.boosterAmounts.Find(kind);
    if (!amount) continue;
    auto key = GetPlayerPrefsEnum(kind);
    // The prefs lack what is still to fly in, so only the difference is added. With 100 in the
    // prefs, 20 owed and 150 in the copy, it is 150 - 120 = 30: the prefs get 130, and the 20 come
    // later.
    int had = PlayerPrefsManager::GetPrefValue<int>(key), more = *amount - *former;
    // Own coins change just by what was paid for: 500 in the copy against 200 before adds 300.
    if (kind == GiftType::Coin && hasOwnCoins == 1) more = int(Paid(kind) - before.Paid(kind));
    else if (had + more < 0 || (isOther && more != 0)) {
      // With 10 in the prefs, 20 owed and 5 in the copy, the difference is -25, more than the
      // prefs can give. So the debts of this kind are struck out, and the prefs go straight to 5.
      Goods::StrikeOut(HadBefore(), kind);
      more = *amount - had;
    }
    if (more != 0) PlayerPrefsManager::SetPrefValue(key, std::max(0, AddWithinRange(had, more)));
  }
  // After the amounts: this may hand out the rest of a fuller gift, which setting an amount later
  // could take away again.
  PaidGoods::Save(paid);
  for (auto& debt : ofEndedSeasons) {
    Goods::OweUntilSettled(debt.For, {});
    Goods::OweAtLeast(debt.For, debt.Gifts);
  }
  knownShares = ToJson(KnownShares{device, shares, sent});
  PlayerPrefsActions::BoosterAmountsChanged.Raise();
}

void PlayerDataClass::SaveToPrefs() const {
  // Taken before anything is written, as the comparisons below and the differences in SaveGoods
  // need the former state.
  auto before = LoadFromPrefs();
  auto isNew = [](auto& part, auto& former) { return ToJson(part) != ToJson(former); };
  PlayerPrefsActions::OverrideCoinAutoUpdateScope showsCoins(true);
  auto stars = LevelStarController::Instance->LevelStars;
  for (auto& [level, count] : levelStars) stars[level] = count;
  if (isNew(levelStars, before.levelStars)) LevelStarController::Instance->SaveLevelStars(stars);
  if (lastOpenedLevel != before.lastOpenedLevel || isNew(taken, before.taken)) taken.SaveToPrefs(lastOpenedLevel);
  StaticPlayerPref::SetLastOpenedLevel(lastOpenedLevel);
  if (lastOpenedMiniGameLevel > 0) StaticPlayerPref::SetLastOpenedMiniGameLevel(lastOpenedMiniGameLevel);
  SaveGoods(before);
  if (isTestUser) {
    TestLevels::Note();
    StaticPlayerPref::SetIsTestUser(true);
  }
  if (removeAds) StaticPlayerPref::SetRemoveAdsActive(true);
  // Clean makes isDataFetch false if the record's numbers are out of range; then the device keeps
  // its own record.
  if (battlePassData.isDataFetch && isNew(battlePassData, before.battlePassData))
    BattlePassManager::Instance->SavePlayerData(battlePassData);
  if (piggyData.isDataFetch && isNew(piggyData, before.piggyData))
    PiggyBankManager::Instance->SavePlayerData(piggyData);
  PiggyBankManager::HearOfAskedFor(banksAskedFor);
  if (lastOpenedLevel != before.lastOpenedLevel) {
    static constexpr int lastBeforeMap = 5;
    // Level 5 sets only this mark; from level 6 on the gift can be marked as given, too.
    if (lastOpenedLevel >= lastBeforeMap) PlayerPrefsManager::SetPrefValue(Key::firstSession, 1);
    // The coins to begin with, a gift of the first visit to the map, are among the restored ones.
    if (lastOpenedLevel > lastBeforeMap && AreCoinsGained())
      PlayerPrefsManager::SetPrefValue(Key::IsFirstSessionGiftGiven, 1);
    EndlessTreasureManager::Instance->FollowRestoredLevel();
  }
  if (!endlessTreasureData.lastDayOpened.empty() && isNew(endlessTreasureData, before.endlessTreasureData))
    EndlessTreasureManager::WriteToPrefs(endlessTreasureData);
}

// --- as text
std::string PlayerDataClass::Write() const { return nlohmann::ordered_json::parse(ToJson(*this)).dump(2); }

std::optional<PlayerDataClass> PlayerDataClass::Read(std::string_view json) {
  try {
    auto data = FromJson<PlayerDataClass>(json);
    if (data.Clean()) return data;
    Log::Warning("A saved file makes no sense");
  } catch (const std::exception& error) {
    Log::Warning("A saved file can't be read: {0}", error.what());
  }
  return {};
}

// The limit is well below the largest int, about 2.1 billion, so there is room to count on.
static bool CanGoOn(int count) { return count >= 0 && count < 1'000'000'000; }

bool PlayerDataClass::Clean() {
  static constexpr int mostStars = 3;
  for (auto& [level, stars] : levelStars)
    if (level < 1 || level > lastOpenedLevel || stars < 0 || stars > mostStars) levelStars.Remove(level);
  for (auto& [kind, amount] : boosterAmounts)
    if (amount < 0) boosterAmounts.Remove(kind);
  for (auto* record : {&piggyData, static_cast<RewardingSystems::PlayerDataWithProgress*>(&battlePassData)}) {
    record->isDataFetch &= CanGoOn(record->Level) && CanGoOn(record->Progress);
    record->CorrectEnd();
  }
  std::erase_if(paid, [](auto& goods) { return goods.amount < 1; });
  auto& treasure = endlessTreasureData;
  if (!CanGoOn(treasure.currentPackageId) || !CanGoOn(treasure.rounds)) treasure = {};
  treasure.CorrectEnd();
  shares.Remove("");  // of a device that has no name yet
  // Just the last level decides whether the copy as a whole is refused.
  return lastOpenedLevel >= 0 && lastOpenedLevel <= lastRealLevel;
}

// --- which is further
int PlayerDataClass::TotalStars() const {
  int total = 0;
  for (auto& [level, stars] : levelStars) total += stars;
  return total;
}
const PlayerDataClass& PlayerDataClass::SelectUpToDate(const PlayerDataClass& first, const PlayerDataClass& second) {
  auto place = [](const PlayerDataClass& data) {
    return std::tuple(data.lastOpenedLevel, data.TotalStars(), data.lastOpenedMiniGameLevel);
  };
  return place(second) > place(first) ? second : first;
}
// Amounts aren't compared: copies that differ just in coins look alike.
bool PlayerDataClass::LooksLike(const PlayerDataClass& other) const {
  auto look = [](const PlayerDataClass& data) {
    return Format("{0} {1} {2} {3}", data.lastOpenedLevel, data.lastOpenedMiniGameLevel, ToJson(data.levelStars),
                  ToJson(data.taken));
  };
  return look(*this) == look(other);
}
