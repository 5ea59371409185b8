#include "online/save/PlayerDataClass.h"

#include <nlohmann/json.hpp>

#include "app/goods/Goods.h"
#include "app/goods/OwedBook.h"
#include "engine/Time.h"
#include "foundation/prefs/ConvertPref.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/PlayerId.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/prefs/TestLevels.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "level/endings/WinSteps.h"
#include "liveops/pass/BattlePassManager.h"

DESCRIBE(PlayerConsumableDataDictionary, keyData, valueData, BeforeWriting, AfterReading)
DESCRIBE(EndlessTreasurePlayerData, currentPackageId, lastDayOpened)
DESCRIBE(PlayerDataClass, lastOpenedLevel, lastOpenedMiniGameLevel, removeAds, isTestUser, endlessTreasureData,
         piggyData, battlePassData, levelStars, boosterAmounts, taken, paid, banksAskedFor, mark, replaced)

using Key = PlayerPrefsEnums;

static constexpr GiftType keptKinds[]{GiftType::Coin,   GiftType::FreePlay, GiftType::Bomb, GiftType::Disco,
                                      GiftType::Rocket, GiftType::Pickaxe,  GiftType::Rake, GiftType::Paintbucket};
static_assert(std::ranges::all_of(stockedGifts, [](auto& gift) { return std::ranges::count(keptKinds, gift.kind); }),
              "all that is kept in stock follows the player");

// What a season has left unclaimed is owed under this name and its end.
static constexpr std::string_view endedSeason = "BattlePassEnded ";

// Had before the copy was made, though it still has to fly in: the copy says that it was won or claimed.
static std::vector<std::string> HadBefore() {
  static constexpr std::string_view names[]{"Level",      "Gift booster", "MiniGame",           "Harvest",
                                            "LevelChest", "LuckyWheel",   "RewardedLuckyWheel", "PiggyBank"};
  static constexpr std::string_view beginnings[]{"BattlePass", "EndlessTreasure "};
  std::vector<std::string> found;
  for (auto& debt : OwedBook().Debts)
    if (std::ranges::count(names, debt.For) > 0 ||
        std::ranges::any_of(beginnings, [&](auto beginning) { return debt.For.starts_with(beginning); }))
      found.push_back(debt.For);
  return found;
}

static OrderedMap<GiftType, int> AmountsWithThese() {
  OrderedMap<GiftType, int> amounts;
  for (auto kind : keptKinds) amounts[kind] = PlayerPrefsManager::GetPrefValue<int>(GetPlayerPrefsEnum(kind));
  for (auto& gift : OwedBook().Left(HadBefore()))
    if (auto* amount = amounts.Find(gift.type)) *amount = AddWithinRange(*amount, gift.amount);
  return amounts;
}

// The bought pass is the paid side of the season's first stage.
static bool HasPass(const PlayerDataClass& data) { return data.battlePassData.IsStageClaimed(0, false); }
static void AddPass(PlayerDataClass& data) { data.battlePassData.UpdateClaimData(0, false, true); }

// Of what he has. Whatever else he does changes that, too, or makes the copy further.
static int Fingerprint(const PlayerDataClass& data) {
  PlayerDataClass part;
  part.boosterAmounts = data.boosterAmounts;
  part.taken = data.taken;
  if (HasPass(data)) AddPass(part);
  return int(HashOf(ToJson(part)));
}
static const Stored<int> ownMark{"markOfCopy"};
static const Stored<int> marked{"markedCopy"};  // the fingerprint of what got that mark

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
  data.paid = PaidGoods::Load();
  data.banksAskedFor = PiggyBankManager::AskedFor();
  data.mark = ownMark;
  return data;
}

void PlayerDataClass::SaveAmounts() const {
  auto had = HadBefore();  // a season that hasn't ended in this copy still owes what it leaves
  std::erase(had, Format("{0}{1}", endedSeason, battlePassData.ExpireTime.UnixSeconds()));
  for (auto kind : keptKinds) {
    auto* amount = boosterAmounts.Find(kind);
    if (!amount) continue;
    Goods::StrikeOut(had, kind);
    PlayerPrefsManager::SetPrefValue(GetPlayerPrefsEnum(kind), *amount);
  }
  PaidGoods::Save(paid);
}

void PlayerDataClass::SaveToPrefs() const {
  PlayerPrefsActions::OverrideCoinAutoUpdateScope showsCoins(true);
  auto all = *this;
  if (!AreCoinsGained()) {  // the device keeps its own, and gets those that were paid for
    SavePaidToPrefs();
    all.boosterAmounts.Remove(GiftType::Coin);
  }
  all.KeepPaid(LoadFromPrefs());
  auto stars = LevelStarController::Instance->LevelStars;
  for (auto& [level, count] : levelStars) stars[level] = count;
  LevelStarController::Instance->SaveLevelStars(stars);
  taken.SaveToPrefs(lastOpenedLevel);
  StaticPlayerPref::SetLastOpenedLevel(lastOpenedLevel);
  if (lastOpenedMiniGameLevel > 0) StaticPlayerPref::SetLastOpenedMiniGameLevel(lastOpenedMiniGameLevel);
  // First, as a season may end with this: what it leaves can be among the amounts already.
  if (battlePassData.isDataFetch) BattlePassManager::Instance->SavePlayerData(all.battlePassData);
  all.SaveAmounts();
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
  if (piggyData.isDataFetch) PiggyBankManager::Instance->SavePlayerData(piggyData);
  PiggyBankManager::HearOfAskedFor(banksAskedFor);
  EndlessTreasureManager::Instance->FollowRestoredLevel();
  if (!endlessTreasureData.lastDayOpened.empty()) EndlessTreasureManager::WriteToPrefs(endlessTreasureData);
  ownMark = mark;
  marked = Fingerprint(LoadFromPrefs());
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

// --- which is newer

// Also if only a season has ended since then: that left him what he hadn't claimed, and took the bought pass away.
static bool IsAsMarked(PlayerDataClass own) {
  auto isSame = [&] { return marked == Fingerprint(own); };
  if (isSame()) return true;
  for (auto& debt : OwedBook().Debts)
    for (auto& gift : debt.Gifts)
      if (auto* amount = own.boosterAmounts.Find(gift.type); amount && debt.For.starts_with(endedSeason))
        *amount -= gift.amount;
  if (isSame()) return true;
  AddPass(own);
  return isSame();
}

// Each mark also follows from the one before it: who uses a rocket and then wins another one has as much as at first,
// and yet something new.
void PlayerDataClass::MarkChanges() {
  auto own = LoadFromPrefs();
  int print = Fingerprint(own);
  if (!IsAsMarked(own)) ownMark = int(HashOf(Format("{0} {1}", own.mark, print)));
  marked = print;
}

void PlayerDataClass::Replace(const PlayerDataClass& file) {
  static constexpr std::size_t most = 300;  // enough for months at the same level
  KeepPass(file);
  replaced = file.replaced;
  if (mark != file.mark) replaced.push_back(file.mark);
  if (replaced.size() > most) replaced.erase(replaced.begin());
}

bool PlayerDataClass::IsFileNewer(const PlayerDataClass& own, const PlayerDataClass& file) {
  if (&SelectUpToDate(own, file) == &file) return true;
  bool isAsFar = &SelectUpToDate(file, own) == &file;
  return isAsFar && std::ranges::count(file.replaced, own.mark) > 0;
}

// --- what was paid for
void PlayerDataClass::KeepPaid(const PlayerDataClass& former) {
  for (auto goods : former.paid) {
    auto own = std::ranges::find_if(paid, [&](auto& other) { return goods.IsSameAs(other); });
    bool isListed = own != paid.end();
    // A piggy bank held 500 coins here and 800 there, and both were broken for the same receipt: 300 more.
    int more = goods.amount - (isListed ? own->amount : 0);
    if (more <= 0) continue;
    // Unlimited lives are in no copy: the device that has them keeps them.
    auto* amount = boosterAmounts.Find(goods.kind);
    // Ann has bought coins on this phone, and now her child's file comes to it: they wait until she signs in again.
    goods.isMissing = amount && goods.account != playerId.Get();
    if (amount && !goods.isMissing) *amount = AddWithinRange(*amount, more);
    if (isListed) *own = goods;
    else paid.push_back(goods);
  }
  KeepPass(former);
}

void PlayerDataClass::KeepPass(const PlayerDataClass& former) {
  auto& season = former.battlePassData;
  // December's pass is over in January. If the network's time isn't known, it is as soon as a copy has begun January's.
  bool hasNextBegun = battlePassData.ExpireTime > season.ExpireTime && season.RemainingTime() <= TimeSpan();
  if (!HasPass(former) || season.IsExpired(true) || hasNextBegun) return;
  // January's pass was bought on the tablet, and the phone was last played in December: none of January's stages is
  // claimed there.
  if (battlePassData.ExpireTime < season.ExpireTime) {
    battlePassData = season;
    battlePassData.ClaimAll(false);
  }
  AddPass(*this);
}

void PlayerDataClass::SavePaidToPrefs() const {
  auto own = LoadFromPrefs(), all = own;
  all.KeepPaid(*this);
  for (auto kind : keptKinds)
    if (int more = all.boosterAmounts[kind] - own.boosterAmounts[kind]; more > 0) PaidGoods::Give({kind, more});
  PaidGoods::Save(all.paid);
  PiggyBankManager::HearOfAskedFor(banksAskedFor);
  if (removeAds) StaticPlayerPref::SetRemoveAdsActive(true);
  if (HasPass(all) && !BattlePassManager::IsPaidBattlePassBought())
    BattlePassManager::Instance->SavePlayerData(all.battlePassData);
}

bool PlayerDataClass::Clean() {
  static constexpr int mostStars = 3;
  for (auto& [level, stars] : levelStars)
    if (level < 1 || level > lastOpenedLevel || stars < 0 || stars > mostStars) levelStars.Remove(level);
  for (auto& [kind, amount] : boosterAmounts)
    if (amount < 0) boosterAmounts.Remove(kind);
  for (auto* record : {&piggyData, static_cast<RewardingSystems::PlayerDataWithProgress*>(&battlePassData)})
    record->isDataFetch &= record->Level >= 0 && record->Progress >= 0;
  std::erase_if(paid, [](auto& goods) { return goods.amount < 1; });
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
