/*
 * Describes the record of an older level to the reader and answers questions about what falls in.
 * The spawn lists stand in three places: the two common ones, those of single fields and those of
 * swaps. TakeListsOfField picks from the fields' own lists what holds in one of them, while
 * CountRows and CountBalls go through all three places. The static helpers do the counting for a
 * single list.
 */
#include "classic/LevelJsonDataClass.h"

#include "engine/Describe.h"
#include "engine/ReadNumber.h"

DESCRIBE(LockVariables, CollectionType, MaxCollectionAmount, LockIndex, ChainIdentifier, UnlockIndex)
DESCRIBE(ChainVariables, ChainIdentifier, UnlockIndex)
DESCRIBE(WaterVariables, distance, maxCollection, identifier, gameFieldidentifier)
DESCRIBE(LevelJsonDataClass, spawnInfosPerGameField, normalBallSpawnInfo, firstlBallSpawnInfo, levelNumber, moves,
         star1, star2, star3, hardLevel, levelSegment, revisionNumber, collectibleInfo, spawnCondition, chainInfos,
         chainLockInfos, lockInfos, waterInfos, AfterReading)

int NumberIn(const std::string& levelObjName) {
  // Only what follows the last underline is read, so Big_Lock_3 gives 3. A name without one and an
  // end that is no number both give -1.
  auto line = levelObjName.rfind('_');
  return line == std::string::npos ? -1 : ReadNumber<int>(levelObjName.substr(line + 1)).value_or(-1);
}

// The caller passes in the lists that held so far, and only lists with entries replace them. If
// several records name the same field, the later one wins, separately for first and running balls.
void LevelJsonDataClass::TakeListsOfField(int field, SpawnList& first, SpawnList& running) const {
  for (auto& lists : spawnInfosPerGameField) {
    if (lists.gameFieldIndex != field) continue;
    if (!lists.firstSpawnInfo.empty()) first = lists.firstSpawnInfo;
    if (!lists.spawnInfo.empty()) running = lists.spawnInfo;
  }
}

// A negative amount has to become 0 before the cast, or it would turn into a huge unsigned number.
static std::size_t AtLeastNone(int amount) { return std::size_t(std::max(amount, 0)); }

static std::size_t RowsOf(const SpawnList& list) {
  // Entries count as rows too: a list with one entry of three colours makes 4.
  std::size_t rows = list.size();
  for (auto& entry : list)
    rows += entry.normalBallTypeList.size() + entry.obstacleTypeList.size() + entry.missionBallTypeList.size() +
            entry.specialBallTypeList.size();
  return rows;
}
std::size_t LevelJsonDataClass::CountRows() const {
  std::size_t rows = RowsOf(normalBallSpawnInfo) + RowsOf(firstlBallSpawnInfo);
  for (auto& field : spawnInfosPerGameField) rows += RowsOf(field.firstSpawnInfo) + RowsOf(field.spawnInfo);
  for (auto& swap : spawnCondition.spawnInfoList) rows += RowsOf(swap.spawnInfoList);
  return rows;
}

static std::size_t BallsOf(const SpawnList& list) {
  std::size_t balls = 0;
  for (auto& entry : list) {
    // Amounts of colours may be mere weights, so the larger of their sum and BallSpawnCount is
    // taken: weights 1 and 2 with a count of 100 give 100. An entry without colours adds no
    // coloured balls, whatever its count says.
    std::size_t coloured = 0;
    for (auto& row : entry.normalBallTypeList) coloured += AtLeastNone(row.amount);
    if (!entry.normalBallTypeList.empty()) balls += std::max(coloured, AtLeastNone(entry.BallSpawnCount));
    for (auto& row : entry.obstacleTypeList) balls += AtLeastNone(row.amount);
    for (auto& row : entry.missionBallTypeList) balls += AtLeastNone(row.amount);
    for (auto& row : entry.specialBallTypeList) balls += AtLeastNone(row.amount);
  }
  return balls;
}
std::size_t LevelJsonDataClass::CountBalls() const {
  // Takes the largest single list rather than a sum. A swap's own BallSpawnCount is compared as
  // well, since Lists() puts it in place of the first entry's.
  std::size_t most = std::max(BallsOf(normalBallSpawnInfo), BallsOf(firstlBallSpawnInfo));
  for (auto& field : spawnInfosPerGameField)
    most = std::max({most, BallsOf(field.firstSpawnInfo), BallsOf(field.spawnInfo)});
  for (auto& swap : spawnCondition.spawnInfoList)
    most = std::max({most, BallsOf(swap.spawnInfoList), AtLeastNone(swap.BallSpawnCount)});
  return most;
}
