#include "online/save/PlayerDataClass.h"

#include <nlohmann/json.hpp>

#include "app/goods/Goods.h"
#include "foundation/prefs/ConvertPref.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/prefs/TestLevels.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "level/endings/WinSteps.h"
#include "liveops/pass/BattlePassManager.h"
#include "liveops/piggy/PiggyBankManager.h"

DESCRIBE(PlayerConsumableDataDictionary, keyData, valueData, BeforeWriting, AfterReading)
DESCRIBE(EndlessTreasurePlayerData, currentPackageId, lastDayOpened)
DESCRIBE(PlayerDataClass, lastOpenedLevel, lastOpenedMiniGameLevel, removeAds, isTestUser, endlessTreasureData,
         piggyData, battlePassData, levelStars, boosterAmounts, taken)

using Key = PlayerPrefsEnums;

static constexpr GiftType keptKinds[]{GiftType::Coin,   GiftType::FreePlay, GiftType::Bomb, GiftType::Disco,
                                      GiftType::Rocket, GiftType::Pickaxe,  GiftType::Rake, GiftType::Paintbucket};

// Won before the copy was made, though it still has to fly in.
static const std::vector<std::string> wonBefore{"Level",      "MiniGame",   "Harvest",
                                                "LevelChest", "LuckyWheel", "RewardedLuckyWheel"};

static OrderedMap<GiftType, int> AmountsWithThese() {
  OrderedMap<GiftType, int> amounts;
  for (auto kind : keptKinds) amounts[kind] = PlayerPrefsManager::GetPrefValue<int>(GetPlayerPrefsEnum(kind));
  for (auto& what : wonBefore)
    for (auto& gift : Goods::Owed(what))
      if (auto* amount = amounts.Find(gift.type)) *amount = AddWithinRange(*amount, gift.amount);
  return amounts;
}

PlayerDataClass PlayerDataClass::LoadFromPrefs() {
  PlayerDataClass data;
  data.lastOpenedLevel = StaticPlayerPref::LastOpenedLevel();
  data.lastOpenedMiniGameLevel = StaticPlayerPref::LastOpenedMiniGameLevel();
  data.removeAds = StaticPlayerPref::RemoveAdsActive();
  data.isTestUser = TestLevels::AreThere();
  data.endlessTreasureData = EndlessTreasureManager::CreateCopyFromPrefs();
  data.piggyData = PiggyBankManager::Instance->PlayerDataCopy();
  data.battlePassData = BattlePassManager::Instance->PlayerDataCopy();
  // A win stores its stars some steps before its level.
  for (auto& [level, stars] : LevelStarController::Instance->LevelStars)
    if (level <= data.lastOpenedLevel) data.levelStars[level] = stars;
  for (auto& [kind, amount] : AmountsWithThese()) data.boosterAmounts[kind] = amount;
  data.taken = TakenBesideRoad::LoadFromPrefs();
  return data;
}

static void RestoreAmount(GiftType kind, int amount) {
  if (kind == GiftType::Coin && !AreCoinsGained()) return;
  Goods::StrikeOut(wonBefore, kind);
  PlayerPrefsManager::SetPrefValue(GetPlayerPrefsEnum(kind), amount);
}

void PlayerDataClass::SaveToPrefs() const {
  PlayerPrefsActions::OverrideCoinAutoUpdateScope showsCoins(true);
  auto stars = LevelStarController::Instance->LevelStars;
  for (auto& [level, count] : levelStars) stars[level] = count;
  LevelStarController::Instance->SaveLevelStars(stars);
  taken.SaveToPrefs(lastOpenedLevel);
  StaticPlayerPref::SetLastOpenedLevel(lastOpenedLevel);
  if (lastOpenedMiniGameLevel > 0) StaticPlayerPref::SetLastOpenedMiniGameLevel(lastOpenedMiniGameLevel);
  for (auto kind : keptKinds)
    if (auto* amount = boosterAmounts.Find(kind)) RestoreAmount(kind, *amount);
  if (isTestUser) {
    TestLevels::Note();
    StaticPlayerPref::SetIsTestUser(true);
  }
  if (removeAds) StaticPlayerPref::SetRemoveAdsActive(true);
  static constexpr int lastBeforeMap = 5;
  if (lastOpenedLevel >= lastBeforeMap) PlayerPrefsManager::SetPrefValue(Key::firstSession, 1);
  // The coins to begin with, a gift of the first visit to the map, are among the restored ones.
  if (lastOpenedLevel > lastBeforeMap && AreCoinsGained())
    PlayerPrefsManager::SetPrefValue(Key::IsFirstSessionGiftGiven, 1);
  if (battlePassData.isDataFetch) BattlePassManager::Instance->SavePlayerData(battlePassData);
  if (piggyData.isDataFetch) PiggyBankManager::Instance->SavePlayerData(piggyData);
  EndlessTreasureManager::Instance->FollowRestoredLevel();
  if (!endlessTreasureData.lastDayOpened.empty()) EndlessTreasureManager::WriteToPrefs(endlessTreasureData);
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

void PlayerDataClass::KeepRights(const PlayerDataClass& former) {
  removeAds |= former.removeAds;
  auto& pass = former.battlePassData;
  if (pass.IsStageClaimed(0, false) && !pass.IsExpired(true)) battlePassData.UpdateClaimData(0, false, true);
}

bool PlayerDataClass::Clean() {
  static constexpr int mostStars = 3;
  for (auto& [level, stars] : levelStars)
    if (level < 1 || level > lastOpenedLevel || stars < 0 || stars > mostStars) levelStars.Remove(level);
  for (auto& [kind, amount] : boosterAmounts)
    if (amount < 0) boosterAmounts.Remove(kind);
  for (auto* record : {&piggyData, static_cast<RewardingSystems::PlayerDataWithProgress*>(&battlePassData)})
    record->isDataFetch &= record->Level >= 0 && record->Progress >= 0;
  if (endlessTreasureData.currentPackageId < 0) endlessTreasureData = {};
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
