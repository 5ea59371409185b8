/*
 * Chooses between the built-in economy and life shop and their downloaded replacements, and
 * answers questions on prices, bands and maps. A download is parsed first, then written encrypted,
 * then put in use; at a later start the same parser reads the file back, and the built-in table
 * steps in if that fails. Each economy goes through Use, which sets the life shop's prices in it
 * before it becomes the current one.
 */
#include "foundation/remote/EditorClassInitializer.h"

#include "engine/Content.h"
#include "engine/Storage.h"
#include "engine/Time.h"
#include "foundation/prefs/EncryptionTool.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/RemoteResource.h"
#include "foundation/text/DeviceLanguage.h"

DESCRIBE(EditorClassInitializer, gameEconomyClass, GetConceptIndexFromLevel, GetMapIndexFor,
         GetMapIndex_NextMapIfLastLevel, CurrentSink, CurrentSource)
DESCRIBE(ScoresEditorClass, version, singleScore, rocket, bomb, disco, rocketRocketCoef, bombBombCoef, bombRocketCoef,
         discoRocketCoef, discoBombCoef, discoDiscoCoef, discoDiscoOtherSpecialBallsCoef, normalCollect, lineCollect,
         coloredCollect, underCollect, reapingCollect, lockScore, remainingMove, openCloseCollect, boulderCollect,
         colorConvertObstacle)

static const Table<GameEconomyClass> builtInEconomy{"foundation/economy/GameEconomy.json"};
static const Table<LifeShop> builtInLifeShop{"foundation/economy/LifeShop.json"};
static const Table<ScoresEditorClass> scores{"foundation/economy/Scores.json"};

static constexpr auto downloads = "AppData", economyFile = "AppData/GameEconomy", lifeShopFile = "AppData/LifeShop";

// --- what can be used
static GameEconomyClass ParseEconomy(std::string_view json) {
  auto economy = FromJson<GameEconomyClass>(json);
  economy.Check();
  return economy;
}
static LifeShop ParseLifeShop(std::string_view json) {
  auto shop = FromJson<LifeShop>(json);
  // The exception stops TakeLifeShop before it writes the file, and makes ReadDownloaded treat a
  // stored file as damaged.
  if (!CanBePaid(shop)) throw std::runtime_error(Format("nobody can pay {0} coins for lives", shop.price));
  return shop;
}

// The download if there is one. A damaged one is forgotten with its version, so that it comes anew.
template <class T>
static T ReadDownloaded(const char* file, const char* resource, T (*parse)(std::string_view), const T& builtIn) {
  if (!Files::Exists(file)) return builtIn;
  try {
    return parse(EncryptionTool::DecryptString(Files::Read(file)));
  } catch (const std::exception& e) {
    Log::Warning("{0}: {1}", file, e.what());
    Files::Delete(file);
    RemoteResourceStore::Reset(resource);
    return builtIn;
  }
}
static LifeShop CurrentLifeShop() {
  return ReadDownloaded(lifeShopFile, RemoteResourceStore::LifeShopUrl, &ParseLifeShop, *builtInLifeShop);
}

// --- loading
void EditorClassInitializer::InitializeEditorClasses() {
  LoadLocalization();
  LoadEconomy();
  // Comes after LoadEconomy, which may reset the version of a damaged download. A version that is
  // still stored is kept, because it belongs to the downloaded economy, not to the built-in one.
  if (!RemoteResourceStore::IsStoredInPrefs(RemoteResourceStore::GameEconomyUrl))
    RemoteResourceStore::SetVersion(RemoteResourceStore::GameEconomyUrl, builtInEconomy->version);
  Time::SetFrameRate(StaticPlayerPref::TargetFrameRate());
}
void EditorClassInitializer::LoadEconomy() {
  Use(ReadDownloaded(economyFile, RemoteResourceStore::GameEconomyUrl, &ParseEconomy, *builtInEconomy));
}
void EditorClassInitializer::Use(GameEconomyClass economy) {
  constexpr int minutesPerKey = 15;
  SetLifeShopPrices(economy, CurrentLifeShop());
  TurnKeysToUnlimitedLife(economy, minutesPerKey);
  // The old economy is moved, not copied, so a row that CurrentSource gave out earlier can still
  // be read. Nothing is ever taken out of `replaced`. A reference to the economy as a whole,
  // however, shows the new one from here on.
  replaced.push_back(std::exchange(gameEconomyClass, std::move(economy)));  // rows stay where they are in memory
}

void EditorClassInitializer::TakeEconomy(std::string_view json) {
  // Parsing comes before the file is written: if it fails, the file and the economy in use both
  // stay as they were.
  auto economy = ParseEconomy(json);
  Files::Write(economyFile, EncryptionTool::EncryptString(json));
  Use(std::move(economy));
  // Raised last, so that a listener who calls Economy() gets the new one.
  EconomyChanged.Raise();
}
void EditorClassInitializer::TakeLifeShop(std::string_view json) {
  auto shop = ParseLifeShop(json);
  Files::Write(lifeShopFile, EncryptionTool::EncryptString(json));
  // Sets the prices in the economy that is already in use; EconomyChanged isn't raised for this.
  SetLifeShopPrices(gameEconomyClass, shop);
}
void EditorClassInitializer::ForgetDownloads() { Files::Delete(downloads); }

// --- reading
const GameEconomyClass& EditorClassInitializer::Economy() {
  // Lets callers ask before InitializeEditorClasses has run: an economy without sources counts as
  // not loaded.
  if (gameEconomyClass.conceptSources.empty()) LoadEconomy();
  return gameEconomyClass;
}
std::optional<int> EditorClassInitializer::PriceOf(GiftType booster) {
  auto price = CurrentSink().PriceOf(booster);
  return price ? price
               : builtInEconomy->conceptSinks[0].PriceOf(booster);  // a download may be older than the newest one
}
const ScoresEditorClass& EditorClassInitializer::Scores() const { return *scores; }

int EditorClassInitializer::GetConceptIndexFromLevel(int level) {
  const int last = int(Economy().conceptSinks.size()) - 1;
  if (level <= 50) return 0;
  if (level <= 100) return std::min(1, last);
  // Levels 101 to 200 are on map 0 and get band 2, level 201 is on map 1 and gets band 3. Two is
  // added because the first 100 levels are split into bands 0 and 1. Beyond the last row, that row
  // goes on being used.
  return std::min(GetMapIndexFor(level) + 2, last);
}
const ConceptSources& EditorClassInitializer::GetCurrentConceptEconomySource(int level) {
  auto& sources = Economy().conceptSources;
  // The index was limited by the number of sinks, so it is limited again here in case there are
  // fewer sources.
  return sources[std::min(std::size_t(GetConceptIndexFromLevel(level)), sources.size() - 1)];
}
const ConceptSinks& EditorClassInitializer::GetCurrentConceptEconomySink(int level) {
  return Economy().conceptSinks[std::size_t(GetConceptIndexFromLevel(level))];
}

// --- maps
static void CheckLevel(int level) {
  if (level < 1) throw std::out_of_range(Format("Level number ({0}) cannot be less than 1.", level));
}
int EditorClassInitializer::GetMapIndexFor(int level) {
  CheckLevel(level);
  // Levels count from 1: 200 gives 199 / 200 = 0, and 201 gives 1.
  return (level - 1) / LevelsPerMap;
}
int EditorClassInitializer::GetMapIndex_NextMapIfLastLevel(int level) {
  CheckLevel(level);
  // Without the subtraction, level 199 gives 0 and level 200 gives 1.
  return level / LevelsPerMap;
}
std::pair<int, int> EditorClassInitializer::GetLevelRangeForMap(int mapIndex) {
  if (mapIndex < 0) throw std::out_of_range(Format("Map index ({0}) cannot be less than 0.", mapIndex));
  // Map 1 gives {201, 199}: it begins at 201, and 199 more levels lead to 400.
  return {mapIndex * LevelsPerMap + 1, LevelsPerMap - 1};
}
