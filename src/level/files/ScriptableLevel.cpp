#include "level/files/ScriptableLevel.h"

#include "engine/Content.h"
#include "engine/Describe.h"

DESCRIBE(UnderCollectPlacementHelperSaveData, UnderCollectNameList, UnderCollectSubType,
         UnderCollectSizeOffsetMultiplier, AreaSize, Index)
DESCRIBE(MenuPlayBoosterSpawnRestrictedAreaSaveData, sizeX, sizeY)
DESCRIBE(ScriptableLevel, levelInfo, simplifiedTerrains, levelObjects, levelBalls, spawnPoints, DecorationSaveDatas,
         UnderCollectPlacementHelperSaveDatas, MenuPlayBoosterSpawnRestrictedAreaSaveDatas)

// So that mistakes in level files are found before they are played.
static const Table<ScriptableLevel> levels{"level/levels/"};
