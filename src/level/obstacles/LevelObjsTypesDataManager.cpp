#include "level/obstacles/LevelObjsTypesDataManager.h"

DESCRIBE(LevelObjData, LevelObjTemplate, PlacementAction)
DESCRIBE(LevelDecorationData, LevelDecorationTemplate, PlacementAction)
DESCRIBE(LevelTerrainTemplateData, LevelTerrainTemplate, PlacementAction)
DESCRIBE(LevelObjsTypesDataManager, LevelObjsData, LevelDecorationData, LevelTerrainTemplatesData)
