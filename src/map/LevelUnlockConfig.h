// When levels are released: so many at a moment, more each week, up to a last one.
#pragma once
#include "engine/DateTime.h"

struct LevelUnlockConfig {
  std::string initialDateTime;  // UTC, "02/09/2022 16:00:00"
  int initialLevelCount = 0;
  int maximumLevelCount = 100000;
  int levelsPerWeek = 0;
  bool disableNewLevelUnlock = false;

  DateTime InitialDateTime() const;  // fails if the text is no moment
  bool IsValid() const;              // has levels and a moment
  friend bool operator==(const LevelUnlockConfig&, const LevelUnlockConfig&) = default;
};
