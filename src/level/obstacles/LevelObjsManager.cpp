/*
 * Keeps three indexes of the placed objects: by type, by game field and then type, and by name.
 * Objects enter and leave them one at a time through the add and remove methods, or all indexes
 * are rebuilt from the scene. The type index and the name index change together, while the one by
 * field has its own calls, so a caller needs both to register an object fully.
 */
#include "level/obstacles/LevelObjsManager.h"

#include "engine/Scenes.h"

DESCRIBE(LevelObjList, List)
DESCRIBE(LevelObjsManager, LevelObjsByTypes, LevelObjsPerGamefield, LevelObjsByName, GetAllPresentLevelObjs,
         GetLevelObjByName, ResetLevelObjsRelatedContainers)

static bool AddOnce(LevelObjectsByTypeDictionary& types, Ref<BaseLevelObject> levelObj) {
  // The first object of a type creates its list here.
  auto& list = types[levelObj->LevelObjType].List;
  if (std::ranges::count(list, levelObj) > 0) return false;
  list.push_back(levelObj);
  return true;
}
static bool Take(const LevelObjectsByTypeDictionary& types, Ref<BaseLevelObject> levelObj) {
  auto* type = types.Find(levelObj->LevelObjType);
  // An emptied list stays in the map, so its type is still found, with a count of 0.
  return type && std::erase(type->List, levelObj) > 0;
}

bool LevelObjsManager::TryAddLevelObjPerType(Ref<BaseLevelObject> levelObj) {
  if (!AddOnce(LevelObjsByTypes, levelObj)) return false;
  // A second object with the same name is listed by type, but the name still leads to the first.
  if (!LevelObjsByName.Has(levelObj->LevelObjName)) LevelObjsByName[levelObj->LevelObjName] = levelObj;
  return true;
}
bool LevelObjsManager::TryAddLevelObjPerGamefield(Ref<BaseLevelObject> levelObj) {
  return AddOnce(LevelObjsPerGamefield[levelObj->FieldIndex], levelObj);
}

bool LevelObjsManager::TryRemoveLevelObjPerType(Ref<BaseLevelObject> levelObj) {
  if (!Take(LevelObjsByTypes, levelObj)) return false;
  LevelObjsByName.Remove(levelObj->LevelObjName);
  return true;
}
bool LevelObjsManager::TryRemoveLevelObjPerGamefield(Ref<BaseLevelObject> levelObj) {
  auto* types = LevelObjsPerGamefield.Find(levelObj->FieldIndex);
  return types && Take(*types, levelObj);
}

LevelObjectsByTypeDictionary* LevelObjsManager::GetLevelObjsByTypesCurrentGamefieldIndexByRef(int fieldIndex) const {
  return LevelObjsPerGamefield.Find(fieldIndex);
}
Ref<BaseLevelObject> LevelObjsManager::GetLevelObjByName(const std::string& name) const {
  auto* found = LevelObjsByName.Find(name);
  return found ? *found : nullptr;
}
int LevelObjsManager::GetCountForLevelObjType(const BaseLevelObject& levelObj) const {
  auto* type = GetLevelObjsByTypes(levelObj.LevelObjType);
  return type ? int(type->List.size()) : 0;
}

void LevelObjsManager::ResetLevelObjsRelatedContainers() {
  // Emptied first, so that objects which have left the scene don't linger and the others are added
  // afresh.
  LevelObjsByTypes.Clear();
  LevelObjsPerGamefield.Clear();
  LevelObjsByName.Clear();
  for (auto& levelObj : Scenes::FindAll<BaseLevelObject>()) {
    // Inactive objects stay out, in line with their removal when they are disabled.
    if (!levelObj->object->IsActiveInTree()) continue;
    TryAddLevelObjPerType(levelObj);
    TryAddLevelObjPerGamefield(levelObj);
  }
}
void LevelObjsManager::GetAllPresentLevelObjs() {
  ResetLevelObjsRelatedContainers();
  // Raised after the rebuild, so listeners find the indexes complete.
  OnLevelObjsLoaded.Raise();
}
