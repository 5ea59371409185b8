#include "level/files/SaveData.h"

#include "engine/Describe.h"

DESCRIBE(Vector3, x, y, z)
DESCRIBE(BallSaveData, Position, Rotation, Scale, MainType, SubType, FieldIndex, Index, isPinned, AdditionalData)
DESCRIBE(LevelObjSaveData, Position, Rotation, Scale, LevelObjType, LevelObjName, FieldIndex, OrderIndex,
         AdditionalData)
DESCRIBE(SpawnPointData, AssignedFieldIndex, SpawnPointIndex, AssignedFirstSpawnGroupDataName,
         AssignedSpawnGroupDataName, SpawnAreaSize, SpawnForceRotation, SpawnForceStrength, UseIfBallsStuck)
DESCRIBE(SpawnPointSaveData, Position, Rotation, Scale, SpawnData)
DESCRIBE(DecorationSaveData, DecorationType, Position, Rotation, Scale)

// Two kinds were renamed since many levels were made. Spawn points never knew them by their old names.
std::pair<std::string, std::string> BallSaveData::Kind() const {
  if (MainType == "Disco") return {"BombBomb", "Normal"};
  if (MainType == "Bomb") return {"CrossRocket", "Normal"};
  return {MainType, SubType};
}
