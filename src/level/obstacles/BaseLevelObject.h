// An obstacle or another object that a level file places: a lock, a chain, water, glass. Each kind derives from this
// and adds its own part of the record, AdditionalData.
#pragma once
#include "level/core/EditableBehaviour.h"
#include "level/files/ISaveLoad.h"

class BaseLevelObject : public EditableBehaviour, public ISaveLoadLevelObj {
 public:
  void LoadData(const LevelObjSaveData& data) override;  // also makes it known to the LevelObjsManager
  LevelObjSaveData SaveData() override;
  void SetLevelObjName() { object->Name = LevelObjName; }

  void GameTick() { OnGameTick.Raise(); }  // in every pass
  Event<> OnGameTick;
  Event<> OnEditorCreate;  // for the level editor

  std::string LevelObjType, LevelObjName;  // the name is unique in its level: others refer to it
  int FieldIndex = 0;                      // the game field that it belongs to
  int OrderIndex = 0;                      // its turn among the locks

 protected:
  void OnDisabled() override;
};
