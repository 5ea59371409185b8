/*
 * Turns the player's progress into the form the game server keeps, and back. Both ways lead
 * through PlayerDataClass: the constructor takes from it, and ToFile lays the fields over a fresh
 * copy of the device, so that saving and checking are left to that class. In JSON the stars go as
 * texts in levelData, which BeforeWriting fills and AfterReading unpacks into levelStars.
 */
#include "online/save/PlayerData.h"

#include "foundation/prefs/StaticPlayerPref.h"

DESCRIBE(PlayerData, coinAmount, freePlayAmount, rocketAmount, bombAmount, discoAmount, pickaxeAmount,
         paintBucketAmount, rakeAmount, lastOpenedLevel, isTestUser, hasChangedName, removeAds, levelData,
         endlessTreasureData, piggyData, battlePassData, BeforeWriting, AfterReading)

static constexpr struct {
  // Pairs each kind with its field, so that the constructor and ToFile go through the same list.
  // The check below stops the build if a stocked kind is missing here.
  GiftType kind;
  int PlayerData::*amount;
} amounts[]{{GiftType::Coin, &PlayerData::coinAmount},
            {GiftType::FreePlay, &PlayerData::freePlayAmount},
            {GiftType::Rocket, &PlayerData::rocketAmount},
            {GiftType::Bomb, &PlayerData::bombAmount},
            {GiftType::Disco, &PlayerData::discoAmount},
            {GiftType::Pickaxe, &PlayerData::pickaxeAmount},
            {GiftType::Paintbucket, &PlayerData::paintBucketAmount},
            {GiftType::Rake, &PlayerData::rakeAmount}};
static constexpr bool IsKept(GiftType kind) {
  return std::ranges::any_of(amounts, [kind](auto& one) { return one.kind == kind; });
}
static_assert(std::ranges::all_of(stockedGifts, [](auto& gift) { return IsKept(gift.kind); }),
              "the game server is to keep all that is kept in stock");

// --- the same as a file
PlayerData::PlayerData(const PlayerDataClass& file)
    : lastOpenedLevel(file.lastOpenedLevel),
      isTestUser(file.isTestUser),
      endlessTreasureData(file.endlessTreasureData),
      piggyData(file.piggyData),
      battlePassData(file.battlePassData) {
  for (auto& [level, stars] : file.levelStars) levelStars.push_back({level, stars});
  std::ranges::sort(levelStars, std::less());
  // A kind that the file lacks leaves its field at 0.
  for (auto& [kind, amount] : amounts)
    if (auto* count = file.boosterAmounts.Find(kind)) this->*amount = *count;
}
PlayerDataClass PlayerData::ToFile() const {
  auto file = PlayerDataClass::LoadFromPrefs();  // it doesn't say what it lacks
  file.lastOpenedLevel = lastOpenedLevel;
  file.isTestUser = isTestUser;
  file.endlessTreasureData = endlessTreasureData;
  file.piggyData = piggyData;
  file.battlePassData = battlePassData;
  file.taken = {};
  // Emptied first, or stars that only the device has would slip into this copy.
  file.levelStars.Clear();
  for (auto& [level, stars] : levelStars) file.levelStars[level] = stars;
  for (auto& [kind, amount] : amounts) file.boosterAmounts[kind] = this->*amount;
  return file;
}

PlayerData PlayerData::LoadFromPrefs() {
  PlayerData data(PlayerDataClass::LoadFromPrefs());
  data.hasChangedName = StaticPlayerPref::HasChangedNameOnce();
  data.removeAds = StaticPlayerPref::RemoveAdsActive();
  return data;
}
void PlayerData::SaveToPrefs() const {
  ToFile().SaveToPrefs();
  if (hasChangedName) StaticPlayerPref::SetHasChangedNameOnce(true);
}

// --- as text
void PlayerData::BeforeWriting() {
  levelData.clear();
  for (auto& star : levelStars) levelData.push_back(star.ToText());
}
void PlayerData::AfterReading() {
  levelStars.clear();
  for (auto& text : levelData) levelStars.push_back(LevelStar::FromText(text));
}
std::optional<PlayerData> PlayerData::Read(std::string_view json) {
  try {
    // Amounts that it lacks are as on this device: a zero would take them from the player.
    PlayerData data(PlayerDataClass::LoadFromPrefs());
    // These two mustn't be borrowed from the device: if the text lacks them, the device's level
    // would pass for the server's.
    data.lastOpenedLevel = 0;
    data.isTestUser = false;
    FromJson(json, &data, TypeOf<PlayerData>::Get());
    auto file = data.ToFile();
    if (file.Clean()) {
      // Clean may have dropped entries, so the result is built anew: an amount of -5 comes out as
      // 0. The constructor sets neither of the two flags below, so they are carried over by hand.
      PlayerData clean(file);
      clean.hasChangedName = data.hasChangedName;
      clean.removeAds = data.removeAds;
      return clean;
    }
    Log::Warning("What the game server keeps of the player makes no sense");
  } catch (const std::exception& error) {
    Log::Warning("What the game server keeps of the player can't be read: {0}", error.what());
  }
  return {};
}

// --- which is further
int PlayerData::TotalStars() const {
  int total = 0;
  for (auto& star : levelStars) total += star.stars;
  return total;
}
const PlayerData& PlayerData::SelectUpToDate(const PlayerData& first, const PlayerData& second) {
  // Pairs compare the level first: level 12 with 20 stars is further than level 11 with 33. The
  // result refers to one of the arguments, which must outlive it.
  auto place = [](const PlayerData& data) { return std::pair(data.lastOpenedLevel, data.TotalStars()); };
  return place(second) > place(first) ? second : first;
}
void PlayerData::UpdateFlags(const PlayerData& other) {
  isTestUser |= other.isTestUser;
  hasChangedName |= other.hasChangedName;
}
