/*
 * Lists the fields that a level header is stored with, and copies a header by way of JSON; a field
 * left out of the lists is not carried over to the copy.
 */
#include "level/files/LevelInfo.h"

#include "engine/Describe.h"

// AfterReading sets z back to the camera depth, so a stored z has no effect.
DESCRIBE(FieldIndexPosition, FieldIndex, _fieldCenterPosition, AfterReading)
DESCRIBE(FieldIndexPositionList, IndexPositions)
DESCRIBE(LevelInfo, LevelNumber, IsHardLevel, LevelSegment, RevisionNumber, GameMode, SpawnData, MissionEntries,
         FieldPositions, SpawnConditions, MoveLimit, StarScore1, StarScore2, StarScore3,
         OverrideMissionBallSpawnTriggerPercentage, MissionBallSpawnTriggerPercentage,
         OverrideMissionBallSpawnTriggerMaxWaitTime, MissionBallSpawnTriggerMaxWaitTime)
DESCRIBE(LevelInfoAsset, levelInfo)

// Through its stored form, so that what belongs to a running level starts empty.
std::shared_ptr<LevelInfo> LevelInfo::GetFreshCopyOfLevelInfo() const {
  return std::make_shared<LevelInfo>(FromJson<LevelInfo>(ToJson(*this)));
}
