/*
 * Describes the fields of the records for placed things, and brings balls with old type names up
 * to date.
 */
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

// Spawn points never knew them by their old names.
void BallSaveData::UseNewNames() {
  // Disco becomes BombBomb and Bomb becomes CrossRocket, both with the sub type Normal whatever it
  // was before. The new names don't match here, so a second call changes nothing.
  if (MainType != "Disco" && MainType != "Bomb") return;
  MainType = MainType == "Disco" ? "BombBomb" : "CrossRocket";
  SubType = "Normal";
}
