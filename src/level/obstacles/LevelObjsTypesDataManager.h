// The catalogue of what level files can place: obstacles and other objects, decorations, and kinds of terrain.
#pragma once
#include "engine/Component.h"

struct LevelObjData {
  Template LevelObjTemplate;
  std::string PlacementAction;  // of the level editor
};
struct LevelDecorationData {
  Template LevelDecorationTemplate;
  std::string PlacementAction;
};
struct LevelTerrainTemplateData {
  Template LevelTerrainTemplate;
  std::string PlacementAction;
};

class LevelObjsTypesDataManager : public SceneSingleton<LevelObjsTypesDataManager> {
 public:
  // For pickers of types. They ask the catalogue of the running level.
  static std::vector<std::string> GetLevelObjsTypes();
  static std::vector<std::string> GetLevelDecorationsTypes();
  static std::vector<std::string> GetLevelTerrainTemplateTypes();

  OrderedMap<std::string, LevelObjData> LevelObjsData;
  OrderedMap<std::string, ::LevelDecorationData> LevelDecorationData;
  OrderedMap<std::string, LevelTerrainTemplateData> LevelTerrainTemplatesData;
};
