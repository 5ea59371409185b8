// Which levels the champions league has, and how many moves more or fewer they have there. It is downloaded as
//
//   { "levels": ["5", "10_12"], "moveChanges": ["3:10_11", "-1:12"] }
#pragma once
#include "engine/Describe.h"

class ChampionsLeagueConfig {
 public:
  std::vector<int> Levels;           // in the order of the text, also twice
  OrderedMap<int, int> MoveChanges;  // by level

  void AfterReading();  // fails if a text makes no sense
  void BeforeWriting();
  static std::vector<int> ParseLevelsOrRanges(const std::vector<std::string>& texts);
  static std::vector<int> ParseLevelOrRange(const std::string& text);
  static std::vector<std::string> GetRangeOrLevelStrings(std::vector<int> levels);

  static constexpr char MovesStringSeparator = ':', LevelSeparator = ',';
  std::vector<std::string> levels, moveChanges;  // as they are written
};
