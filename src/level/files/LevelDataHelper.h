// Finds level files by their number. A file is asked for once; from then on the whole run has it.
#pragma once
#include "level/files/ScriptableLevel.h"

using LevelFile = std::shared_ptr<const ScriptableLevel>;

class LevelDataHelper {
 public:
  // None if it can't be had, after five tries. The player waits meanwhile.
  static LevelFile LoadScriptableLevel(int level);
  static LevelFile LoadScriptableLevel(int level, bool isMiniGameLevel);
  static LevelFile LoadScriptableMiniGameLevel(int level);
  static bool IsHardLevel(int level);

  // From a number, or the name of a level or of its file: "12", "Level5-7", "Level8.asset".
  static int ParseLevelNumber(std::string_view text);  // fails if there is no number
  static std::optional<int> ParseLevelNumberNullable(std::string_view text);
};
