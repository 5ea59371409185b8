/*
 * Chooses the levels that the league is played with. Those of the downloaded configuration come
 * first, without the ones that this build can neither find nor download; if none remain, or there
 * is no configuration, the build's own list is used.
 */
#include "online/league/LevelPool.h"

#include "engine/Content.h"
#include "engine/Log.h"
#include "level/files/LevelDataStore.h"
#include "online/league/ChampionData.h"

struct PoolLevels {
  std::vector<int> Levels;
};
DESCRIBE(PoolLevels, Levels)
static const Table<PoolLevels> ownLevels{"online/league/PoolLevels.json"};

// A configuration may be for newer builds, too.
std::vector<int> ChampionLevelPool() {
  auto levels = ChampionData::Config() ? ChampionData::Config()->Levels : std::vector<int>();
  auto unknown = std::erase_if(
      levels, [](int level) { return !IsAvailableLocallyOrRemotely(LevelDataStore::GetLevelAvailability(level)); });
  if (unknown > 0) Log::Warning("{0} levels of the champions league aren't there.", int(unknown));
  return levels.empty() ? ownLevels->Levels : levels;
}
