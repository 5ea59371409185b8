// All obstacles and other placed objects of the running level, by their type, game field and name. They lie below it.
#pragma once
#include "level/obstacles/BaseLevelObject.h"

struct LevelObjList {
  std::vector<Ref<BaseLevelObject>> List;
};
using LevelObjectsByTypeDictionary = OrderedMap<std::string, LevelObjList>;

class LevelObjsManager : public SceneSingleton<LevelObjsManager> {
 public:
  // False if it was there already, or wasn't there.
  bool TryAddLevelObjPerType(Ref<BaseLevelObject> levelObj);  // and by its name, which the first one keeps
  bool TryAddLevelObjPerGamefield(Ref<BaseLevelObject> levelObj);
  bool TryRemoveLevelObjPerType(Ref<BaseLevelObject> levelObj);
  bool TryRemoveLevelObjPerGamefield(Ref<BaseLevelObject> levelObj);

  // None if there has never been one.
  LevelObjList* GetLevelObjsByTypes(const std::string& type) const { return LevelObjsByTypes.Find(type); }
  template <class T> std::vector<Ref<T>> GetAll(const std::string& type) const;  // those of the type that are a T
  LevelObjectsByTypeDictionary& GetLevelObjsByTypesDictionaryByRef() { return LevelObjsByTypes; }
  LevelObjectsByTypeDictionary* GetLevelObjsByTypesCurrentGamefieldIndexByRef(int fieldIndex) const;
  Ref<BaseLevelObject> GetLevelObjByName(const std::string& name) const;
  int GetCountForLevelObjType(const BaseLevelObject& levelObj) const;  // of the same type

  Event<> OnLevelObjsLoaded;               // all are there
  void GetAllPresentLevelObjs();           // anew from the scene, and says so
  void ResetLevelObjsRelatedContainers();  // the same in silence

  LevelObjectsByTypeDictionary LevelObjsByTypes;
  OrderedMap<int, LevelObjectsByTypeDictionary> LevelObjsPerGamefield;
  OrderedMap<std::string, Ref<BaseLevelObject>> LevelObjsByName;
};

template <class T> std::vector<Ref<T>> LevelObjsManager::GetAll(const std::string& type) const {
  std::vector<Ref<T>> all;
  if (auto* ofType = GetLevelObjsByTypes(type))
    for (auto& levelObj : ofType->List)
      if (auto found = levelObj->Get<T>()) all.push_back(found);
  return all;
}
