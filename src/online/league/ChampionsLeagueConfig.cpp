/*
 * Translates the league's configuration between short texts and lists of numbers. After reading,
 * the texts are expanded into levels and a table of move changes; before writing, both are grouped
 * into texts again. Parsing throws on a text that makes no sense, and limits on the counts keep a
 * huge range from being expanded.
 */
#include "online/league/ChampionsLeagueConfig.h"

#include "engine/Log.h"
#include "engine/ReadNumber.h"
#include "foundation/prefs/Split.h"
#include "level/files/LevelRange.h"

using Config = ChampionsLeagueConfig;

DESCRIBE(ChampionsLeagueConfig, levels, moveChanges, AfterReading, BeforeWriting)

// --- levels as text
static void CheckCount(std::size_t levels) {  // a damaged file could fill the memory, or hang the start
  constexpr std::size_t most = 10'000;
  if (levels > most) throw std::out_of_range("there are too many levels");
}
std::vector<int> Config::ParseLevelOrRange(const std::string& text) {
  // A plain number is tried first, so "5" gives one level and "10_12" gives 10, 11 and 12.
  if (auto level = ReadNumber<int>(text)) return {*level};
  auto range = LevelRange::Parse(text);
  // The count is checked before the loop, as filling the list is what would take the memory.
  CheckCount(std::size_t(range.Count()));
  std::vector<int> all;
  for (int level : range) all.push_back(level);
  return all;
}
std::vector<int> Config::ParseLevelsOrRanges(const std::vector<std::string>& texts) {
  std::vector<int> all;
  for (auto& text : texts) {
    std::ranges::copy(ParseLevelOrRange(text), std::back_inserter(all));
    // Checked after each text, since many ranges that are small enough alone can be too many
    // together.
    CheckCount(all.size());
  }
  return all;
}
std::vector<std::string> Config::GetRangeOrLevelStrings(std::vector<int> levels) {
  std::vector<std::string> texts;
  for (auto& range : LevelRange::CreateFrom(std::move(levels)))
    texts.push_back(range.Count() == 1 ? std::to_string(range.MinLevel()) : range.ToString());
  return texts;
}

// --- reading and writing
static std::pair<int, std::vector<int>> ReadMoveChange(const std::string& text) {
  auto colon = text.find(Config::MovesStringSeparator);
  auto moves = ReadNumber<int>(std::string_view(text).substr(0, colon));
  // This must come before the text is cut after the colon: npos plus 1 is 0, and the whole text
  // would be read as levels. "3:10_11" gives 3 moves for levels 10 and 11.
  if (colon == text.npos || !moves) throw std::invalid_argument("\"" + text + "\" changes no moves");
  return {*moves, Config::ParseLevelsOrRanges(Split(text.substr(colon + 1), Config::LevelSeparator))};
}

void Config::AfterReading() {
  Levels = ParseLevelsOrRanges(levels);
  MoveChanges = {};
  if (Levels.empty()) return;
  std::size_t sum = 0;
  for (auto& text : moveChanges) {
    auto [moves, changed] = ReadMoveChange(text);
    sum += changed.size();
    CheckCount(sum);
    // If a level is named in two texts, the later one wins.
    for (int level : changed) MoveChanges[level] = moves;
  }
}

void Config::BeforeWriting() {
  levels = GetRangeOrLevelStrings(Levels);
  std::map<int, std::vector<int>> byMoves;
  for (auto& [level, moves] : MoveChanges)
    if (moves != 0 && std::ranges::count(Levels, level)) byMoves[moves].push_back(level);
  moveChanges.clear();
  for (auto& [moves, changed] : byMoves) {
    std::string text;
    for (auto& part : GetRangeOrLevelStrings(changed)) text += (text.empty() ? "" : ",") + part;
    moveChanges.push_back(Format("{0}:{1}", moves, text));
  }
}
