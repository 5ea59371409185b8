/*
 * Names a placed object after its scene object and the number of its type that are already
 * registered, then registers it.
 */
#include "level/obstacles/BaseLevelObjPlacementActions.h"

#include "level/obstacles/LevelObjsManager.h"

void BaseLevelObjPlacementActions::SetLevelObjName(Ref<BaseLevelObject> placed) {
  auto registry = LevelObjsManager::Instance;
  int count = registry->GetCountForLevelObjType(*placed);
  std::string name = Format("{0}_{1}", placed->object->Name, count);
  if (registry->GetLevelObjByName(name)) name = Format("{0}_{1}", placed->object->Name, count + 1);
  placed->LevelObjName = name;
  placed->SetLevelObjName();
  // The name must be set by now, because this call also files the object under it.
  registry->TryAddLevelObjPerType(placed);
  registry->TryAddLevelObjPerGamefield(placed);
}
