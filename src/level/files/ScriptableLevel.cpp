#include "level/files/ScriptableLevel.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Log.h"

DESCRIBE(UnderCollectPlacementHelperSaveData, UnderCollectNameList, UnderCollectSubType,
         UnderCollectSizeOffsetMultiplier, AreaSize, Index)
DESCRIBE(MenuPlayBoosterSpawnRestrictedAreaSaveData, sizeX, sizeY)
DESCRIBE(ScriptableLevel, levelInfo, simplifiedTerrains, levelObjects, levelBalls, spawnPoints, DecorationSaveDatas,
         UnderCollectPlacementHelperSaveDatas, MenuPlayBoosterSpawnRestrictedAreaSaveDatas, AfterReading)

// A damaged or made-up file must not stop the game for minutes, or eat its memory.
static void Allow(std::size_t most, const char* what, std::size_t count) {
  if (count > most) throw std::runtime_error(Format("{0} {1} are too many for a level", count, what));
}
void ScriptableLevel::AfterReading() const {
  std::size_t points = 0, entries = 0, balls = levelBalls.size();
  for (auto& terrain : simplifiedTerrains) points += terrain.PathData.Points.size();
  for (auto& group : levelInfo.SpawnData.Datas) {
    entries += group.Entries.size();
    for (auto& entry : group.Entries) balls += std::size_t(std::max(entry.MaxAmount, 0));
  }
  Allow(200, "pieces of ground", simplifiedTerrains.size());
  Allow(5000, "points of the ground", points);
  Allow(1000, "level objects", levelObjects.size());
  Allow(1000, "decorations", DecorationSaveDatas.size());
  Allow(100, "spawn points", spawnPoints.size());
  Allow(200, "spawn entries", entries);
  Allow(600, "balls", balls);  // five times the fullest level; a thousand nearly stop the game
}

// So that mistakes in level files are found before they are played.
static const Table<ScriptableLevel> levels{"level/levels/"};
