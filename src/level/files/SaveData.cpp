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
