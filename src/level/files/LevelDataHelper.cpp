/*
 * Loads levels by number from content delivery and keeps those that could be read in a shared map.
 * LoadScriptableLevel looks in that map first, then goes through Try, which fetches the JSON and
 * hands it to Read. Mini game levels take a shorter way, with one try and no map. Apart from this,
 * level numbers are read out of names.
 */
#include "level/files/LevelDataHelper.h"

#include <regex>

#include "engine/ReadNumber.h"
#include "engine/Service.h"
#include "foundation/text/Trimmed.h"
#include "platform/delivery/ContentDelivery.h"

DESCRIBE(LevelDataHelper, IsHardLevel)

struct LoadedLevels : Entity {
  static const Service<LoadedLevels> Instance;
  OrderedMap<int, LevelFile> files;
};
const Service<LoadedLevels> LoadedLevels::Instance([] { return std::make_unique<LoadedLevels>(); });

// --- loading
static LevelFile Read(const std::string& json) {
  return json.empty() ? nullptr : std::make_shared<const ScriptableLevel>(FromJson<ScriptableLevel>(json));
}

// One attempt. The two try blocks tell the causes apart: a failed fetch is logged as a warning,
// content that can't be read as an error. Both give null, so the caller goes on to its next
// attempt.
static LevelFile Try(int level, int attempt) {
  std::string json;
  try {
    json = ContentDelivery::Instance->Load(Format("ScriptableLevel{0}", level));
  } catch (const std::exception& e) {
    Log::Warning("Load level {0} not successful (try={1}). OperationException: {2}", level, attempt, e.what());
    return nullptr;
  }
  try {
    if (auto file = Read(json)) return file;
    Log::Info("Load level {0} result is null. (try={1})", level, attempt);
  } catch (const std::exception& e) {
    Log::Error("Loading level failed on try={0}. {1}", attempt, e.what());
  }
  return nullptr;
}

LevelFile LevelDataHelper::LoadScriptableLevel(int level) {
  Log::Info("in LoadScriptableLevel(level={0})", level);
  auto& files = LoadedLevels::Instance->files;
  if (auto* loaded = files.Find(level)) {
    Log::Info("Returning cached level ({0}).", level);
    return *loaded;
  }
  constexpr int tries = 5;
  for (int attempt = 1; attempt <= tries; ++attempt)
    if (auto file = Try(level, attempt)) {
      Log::Info("leaving (normal, try={0}) LoadScriptableLevel(level={1})", attempt, level);
      // Only a level that loaded is stored. A failure isn't remembered, so the next call for it
      // makes five new tries.
      return files[level] = file;
    }
  Log::Warning("Failed to load level {0}, return null.", level);
  return nullptr;
}

LevelFile LevelDataHelper::LoadScriptableMiniGameLevel(int level) try {
  return Read(ContentDelivery::Instance->Load(Format("MiniGameScriptableLevel{0}", level)));
} catch (const std::exception& e) {
  Log::Warning("Mini game level {0}: {1}", level, e.what());
  return nullptr;
}

LevelFile LevelDataHelper::LoadScriptableLevel(int level, bool isMiniGameLevel) {
  return isMiniGameLevel ? LoadScriptableMiniGameLevel(level) : LoadScriptableLevel(level);
}

// Loads the whole level to answer, with the wait this may bring. A level that can't be loaded
// counts as not hard.
bool LevelDataHelper::IsHardLevel(int level) {
  auto file = LoadScriptableLevel(level);
  return file && file->IsHardLevel();
}

// --- names
static std::optional<int> WholeNumber(std::string_view text) {
  // "+-5" keeps its plus, since without it the rest would look like the number -5.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  return ReadNumber<int>(text);
}

std::optional<int> LevelDataHelper::ParseLevelNumberNullable(std::string_view text) {
  auto name = Trimmed(text);
  constexpr std::size_t longest = 200;  // the pattern goes one call deeper for each letter
  if (name.size() > longest) return {};
  if (auto number = WholeNumber(name)) return number;
  // The lazy prefix leaves all digits to the first group: "Level12" gives 12, not 2. After the
  // number, and a second one behind a hyphen, must come the end or a dot: "Level5-7" gives 5, but
  // "Level5_7" gives 7.
  static const std::regex pattern(R"([^\r\n]+?([0-9]+)(?:-([0-9]+))?(?:$|\..+))");
  std::cmatch found;
  if (!std::regex_search(name.data(), name.data() + name.size(), found, pattern)) return {};
  return WholeNumber(found[1].str());
}
int LevelDataHelper::ParseLevelNumber(std::string_view text) {
  auto number = ParseLevelNumberNullable(text);
  if (!number) throw std::invalid_argument("Level could not be parsed: " + std::string(text));
  return *number;
}
