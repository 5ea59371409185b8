#include "classic/SpawnRecords.h"

#include "engine/Describe.h"

DESCRIBE(NormalBallSpawnListInfo, normalBallType, amount, iced)
DESCRIBE(ObstacleSpawnListInfo, obstacleType, amount, ColorConvertColor)
DESCRIBE(SpecialBallSpawnListInfo, specialBallType, DiscoBallType, amount)
DESCRIBE(MissionBallSpawnListInfo, missionBallType, amount, colorEnum, collectEnum, colorCollectEnum, lineCollectEnum,
         fragileCollectEnum, harvestCollectEnum, collectUnderEnum, colorWaterCollectEnum, collectInfectedEnum,
         chestCollectEnum, openCloseEnum, boulderEnum)
DESCRIBE(AllObjectsSpawnInfo, NormalBallSpawnType, MissionBallSpawnType, firstBallSpawnType, BallSpawnCount,
         normalBallTypeList, obstacleTypeList, missionBallTypeList, specialBallTypeList)
DESCRIBE(SpawnInfoPerGameField, firstSpawnInfo, spawnInfo, gameFieldIndex)
DESCRIBE(SpawnInfoList, spawnType, BallSpawnCount, referenceNormalBallType, referenceObstacleBallType,
         referenceMissionBallType, chainIndex, lockIndex, waterIndex, spawnInfoList)
DESCRIBE(SpawnCondition, spawnInfoList)

int AllObjectsSpawnInfo::AmountOfColours() const {
  int amount = 0;
  for (auto& row : normalBallTypeList) amount += row.amount;
  return amount;
}
bool AllObjectsSpawnInfo::IsEmpty() const {
  return normalBallTypeList.empty() && obstacleTypeList.empty() && missionBallTypeList.empty() &&
         specialBallTypeList.empty();
}

int MostNormalBalls(const SpawnList& running) {
  if (running.empty()) return 0;
  if (running[0].NormalBallSpawnType != NormalBallSpawnType::PercentagesBall) return running[0].BallSpawnCount;
  int amount = 0;
  for (auto& entry : running) amount += entry.AmountOfColours();
  return amount;
}
