/*
 * Describes the fields of the spawn groups and of the conditions that swap them.
 */
#include "level/files/SpawnGroupData.h"

#include "engine/Describe.h"

// The entry's running state, such as CurrentAmount, OrderedCounter and IsWaitingDestroyAll, is
// described along with its settings, so a description covers both.
DESCRIBE(SubTypeWithOptions, MainType, SubType, Percentage, IsIced, AmountToDestroy, MainTypeToSpawn, SubTypeToSpawn)
DESCRIBE(SpawnGroupDataEntry, MainType, SubTypesWithSliders, CurrentAmount, MaxAmount, ShouldCheckMission, SpawnType,
         CheckFieldType, SpawnTriggerType, SpawnCooldown, OrderedCounter, IsWaitingDestroyAll)
DESCRIBE(SpawnGroupData, UIColor, SpawnGroupFieldIndex, SpawnGroupDataName, Entries)
DESCRIBE(SpawnGroupDataList, Datas)

DESCRIBE(SpawnConditionData::SpawnGroupDataSwapData, ChangeFromSpawnGroupDataName, ChangeToSpawnGroupDataName)
DESCRIBE(SpawnConditionData, ConditionTriggerName, SwapDatas)
DESCRIBE(SpawnConditionDataList, Datas)
