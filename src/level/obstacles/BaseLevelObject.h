// An obstacle or another object that a level file places: a lock, a chain, water, glass. Each kind derives from this
// and says what its level files keep of its own.
#pragma once
#include "level/core/EditableBehaviour.h"
#include "level/files/ISaveLoad.h"

class BaseLevelObject : public EditableBehaviour, public ISaveLoadLevelObj {
 public:
  void LoadData(const LevelObjSaveData& data) override;  // also makes it known to the LevelObjsManager
  LevelObjSaveData SaveData() override;
  void SetLevelObjName() { object->Name = LevelObjName; }

  void TrySetSpawnerData() const;  // fires the spawn condition of its name: other balls may fall in from now on

  void GameTick() { OnGameTick.Raise(); }  // in every pass
  Event<> OnGameTick;
  Event<> OnEditorCreate;  // for the level editor

  std::string LevelObjType, LevelObjName;  // the name is unique in its level: others refer to it
  int FieldIndex = 0;                      // the game field that it belongs to
  int OrderIndex = 0;                      // its turn among the locks

 protected:
  // What only this kind has: the text that level files keep as AdditionalData. All else has been read by then.
  virtual void ReadOwnData(const std::string&) {}
  virtual std::string OwnData() const { return {}; }
  void OnDisabled() override;
};
