/*
 * Finds how far the levels reach by asking LevelDataStore, and stores the results. UpdateMaxLevels
 * first looks for a missing level, then walks down from it once for local and once for remote
 * levels.
 */
#include "level/files/MaxAvailableLevelPlayerPrefs.h"

#include "foundation/remote/EditorClassInitializer.h"
#include "level/files/LevelDataStore.h"

DESCRIBE(MaxAvailableLevels, Local, Remote)
DESCRIBE(MaxAvailableLevelPlayerPrefs, Local, Remote, Any, UpdateMaxLevels, GetMinUnavailableLevel,
         GetMaxAvailableLevel, ResetLocal, ResetRemote)

static bool IsMissing(int level) {
  return LevelDataStore::GetLevelAvailability(level) == AssetAvailability::NotAvailable;
}

// Goes up by whole maps to a missing level, then back down to the first of that missing run. If a
// map had 20 levels and 35 were there, it would try 1, 21 and 41, then step back to 36. A gap
// between two probes goes unnoticed.
int MaxAvailableLevelPlayerPrefs::GetMinUnavailableLevel() {
  constexpr int highest = 100'000;
  int level = 1;
  while (!IsMissing(level)) {
    level += EditorClassInitializer::LevelsPerMap;
    // Ends the search when nothing is missing; 1 then makes both stored maxima 1.
    if (level >= highest) return 1;
  }
  while (level > 1 && IsMissing(level - 1)) --level;
  return level;
}

int MaxAvailableLevelPlayerPrefs::GetMaxAvailableLevel(AssetAvailability availability, int start) {
  if (!IsAvailableLocallyOrRemotely(availability)) throw std::out_of_range("Invalid availability parameter");
  int level = start;
  while (level > 1 && LevelDataStore::GetLevelAvailability(level) != availability) --level;
  // 1 is also the answer when no level has the wanted availability.
  return std::max(1, level);
}

MaxAvailableLevels MaxAvailableLevelPlayerPrefs::UpdateMaxLevels() {
  int missing = GetMinUnavailableLevel();
  Log::Info("MinUnavailableLevel: {0}", missing);
  SetLocal(GetMaxAvailableLevel(AssetAvailability::LocallyAvailable, missing));
  SetRemote(GetMaxAvailableLevel(AssetAvailability::RemotelyAvailable, missing));
  Log::Info("MaxAvailableLevel: (local={0}, remote={1})", Local(), Remote());
  return {Local(), Remote()};
}
