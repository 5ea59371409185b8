/*
 * Describes the spawn records for reading and works out what they mean for a level. A
 * SpawnCondition finds the swap that belongs to a numbered object or to a goal, and the swap's
 * Lists() then gives the entries that hold afterwards. Goals are compared by today's type names,
 * which come from the functions of BallTypeData.
 */
#include "classic/BallTypeData.h"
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

SpawnList SpawnInfoList::Lists() const {
  // Works on a copy, so the record stays as it was read. The swap's own count and way to choose go
  // into the first entry alone, which is the one that MostNormalBalls asks.
  auto lists = spawnInfoList;
  if (lists.empty()) return lists;
  lists[0].BallSpawnCount = BallSpawnCount;
  lists[0].NormalBallSpawnType = spawnType;
  return lists;
}

const SpawnInfoList* SpawnCondition::SwapOf(int SpawnInfoList::*index, int number) const {
  // The member pointer lets one search serve chains, locks and water. Later matches replace
  // earlier ones. Negative numbers find nothing, so neither the -1 of a name without a number nor
  // the -2 of an unset index can match.
  const SpawnInfoList* last = nullptr;
  for (auto& swap : spawnInfoList)
    if (number >= 0 && swap.*index == number && !swap.spawnInfoList.empty()) last = &swap;
  return last;
}

// A kind of obstacle or goal ball stands for all of its sub types.
static bool IsForGoal(const SpawnInfoList& swap, const std::string& mainType, const std::string& subType) {
  // A colour has to agree in main and sub type. Without IsKnown, an unknown colour with its empty
  // names would match a goal with empty names.
  auto colour = GetNormalBallTypeData(swap.referenceNormalBallType);
  if (colour.IsKnown() && colour.MainType == mainType && colour.SubType == subType) return true;
  // Red and variant 1 only fill the parameters: of these two results just the main type is
  // compared.
  auto obstacle = GetObstacleBallTypeData(swap.referenceObstacleBallType, NormalBallType::Red);
  auto goalBall = GetMissionBallTypeData(swap.referenceMissionBallType, 1, NormalBallType::Red);
  bool isReaped = swap.referenceMissionBallType == MissionBallType::Collect && mainType == "HarvestBasket";
  return mainType == obstacle.MainType || mainType == goalBall.MainType || isReaped;
}
const SpawnInfoList* SpawnCondition::SwapOfGoal(const std::string& mainType, const std::string& subType) const {
  // Here the first match wins, unlike in SwapOf.
  for (auto& swap : spawnInfoList)
    if (!swap.spawnInfoList.empty() && IsForGoal(swap, mainType, subType)) return &swap;
  return nullptr;
}

int MostNormalBalls(const SpawnList& running) {
  if (running.empty()) return 0;
  // With PercentagesBall the amounts of all entries are added up: entries of 10 and 15 give 25,
  // and BallSpawnCount is ignored. Otherwise the first entry's BallSpawnCount is the answer for
  // the whole list.
  if (running[0].NormalBallSpawnType != NormalBallSpawnType::PercentagesBall) return running[0].BallSpawnCount;
  int amount = 0;
  for (auto& entry : running) amount += entry.AmountOfColours();
  return amount;
}
