/*
 * Carries what all placed objects have in common between the level file and the scene, and keeps
 * the registry in step. Loading fills the fields, places and turns the object, registers it and
 * then hands the additional text to the derived kind. Saving gathers the same values back, and
 * disabling takes the object out of the registry.
 */
#include "level/obstacles/BaseLevelObject.h"

#include "level/core/GameStateManager.h"
#include "level/core/SpawnPointManager.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/view/LevelFieldsManager.h"

DESCRIBE(BaseLevelObject, LevelObjType, LevelObjName, FieldIndex, OrderIndex, GameTick)

// The angle that the object has before ApplyRotation stays with those kinds that turn only a part of themselves.
static constexpr float angleAtFirst = 1;

void BaseLevelObject::LoadData(const LevelObjSaveData& data) {
  LevelObjName = data.LevelObjName;
  SetLevelObjName();
  LevelObjType = data.LevelObjType;
  FieldIndex = data.FieldIndex;
  OrderIndex = data.OrderIndex;
  object->SetPlace(data.Position, angleAtFirst);
  Rotation = data.Rotation.z;
  ScaleX = data.Scale.x;
  ScaleY = data.Scale.y;
  ApplyRotation();
  ApplyScale();
  // Type, name and field index are the keys of the registry, so they have to be read before this.
  // Without a registry the loading still goes on.
  if (auto registry = LevelObjsManager::Instance) {
    registry->TryAddLevelObjPerType(this);
    registry->TryAddLevelObjPerGamefield(this);
  }
  ReadOwnData(data.AdditionalData);
}

LevelObjSaveData BaseLevelObject::SaveData() {
  // The angle is taken from the object itself, so a turn since loading is saved too; the scale
  // comes from the fields.
  Rotation = object->Rotation();
  LevelObjSaveData data;
  data.Position = object->Position();
  data.Rotation = {0, 0, Rotation};
  data.Scale = {ScaleX, ScaleY, 1};
  data.LevelObjType = LevelObjType;
  data.LevelObjName = LevelObjName;
  data.FieldIndex = FieldIndex;
  data.OrderIndex = OrderIndex;
  data.AdditionalData = OwnData();
  return data;
}

void BaseLevelObject::TrySetSpawnerData() const {
  auto spawns = SpawnPointManager::Instance;
  auto fields = LevelFieldsManager::Instance;
  // After a win the spawn points are left as they are.
  if (spawns && fields && !GameStateManager::IsWon())
    spawns->TryChangeSpawnFromCondition(LevelObjName, fields->CurrentFieldIndex);
}

// Removal searches under the present type and field index, so these must not change while the
// object is registered.
void BaseLevelObject::OnDisabled() {
  if (auto registry = LevelObjsManager::Instance) {
    registry->TryRemoveLevelObjPerType(this);
    registry->TryRemoveLevelObjPerGamefield(this);
  }
}
