/*
 * Offers the keys of the three catalogues as plain lists of names. The static getters share one
 * template, which leaves out the values.
 */
#include "level/obstacles/LevelObjsTypesDataManager.h"

DESCRIBE(LevelObjData, LevelObjTemplate, PlacementAction)
DESCRIBE(LevelDecorationData, LevelDecorationTemplate, PlacementAction)
DESCRIBE(LevelTerrainTemplateData, LevelTerrainTemplate, PlacementAction)
DESCRIBE(LevelObjsTypesDataManager, LevelObjsData, LevelDecorationData, LevelTerrainTemplatesData)

template <class T> static std::vector<std::string> KeysOf(const OrderedMap<std::string, T>& map) {
  // The list is a copy, so it doesn't follow later changes to the catalogue.
  std::vector<std::string> keys;
  for (auto& [key, value] : map) keys.push_back(key);
  return keys;
}

using Manager = LevelObjsTypesDataManager;
// Like the two getters below, this may be called only while a catalogue exists.
std::vector<std::string> Manager::GetLevelObjsTypes() { return KeysOf(Instance->LevelObjsData); }
std::vector<std::string> Manager::GetLevelDecorationsTypes() { return KeysOf(Instance->LevelDecorationData); }
std::vector<std::string> Manager::GetLevelTerrainTemplateTypes() { return KeysOf(Instance->LevelTerrainTemplatesData); }
