/*
 * Brings in the balls that a field begins with, in two routines that run side by side at their own
 * pace. StartSpawn works out how many are wanted and counts those already there, then one routine
 * drops coloured balls singly and the other obstacles and goal balls. IsFirstBallSpawnDone holds
 * once both have reached their numbers.
 */
#include "older/spawn/SpawnerFirstBall.h"

#include "level/balls/BallManager.h"
#include "older/spawn/TodaysEntries.h"

DESCRIBE(SpawnerFirstBall, WaitTimeNormalBall, WaitTimeObstacleBall, CurrentNormalBallAmount, MaxNormalBallAmount,
         IsFirstBallSpawnDone)

static const SpawnList& Lists() { return BallSpawnManager::Instance->FirstBallSpawnInfoObjects; }

void SpawnerFirstBall::StartSpawn() {
  // The old routines work on the same counters that are reset below, so they have to stop first.
  normal.Stop();
  other.Stop();
  // One place for each entry, which NextRow indexes by entry number: call StartSpawn again if the
  // number of entries changes.
  lastRows.assign(Lists().size(), 0);
  counter = 0;
  MaxNormalBallAmount = 0;
  CurrentNormalBallAmount = int(BallManager::Instance->GetBallByMainTypeAsList("Normal").size());
  for (auto& entry : TodaysFirstEntriesOf(Lists())) MaxNormalBallAmount += entry.MaxAmount;
  others = InfosOf(Lists(), &AllObjectsSpawnInfo::obstacleTypeList);
  for (auto& info : InfosOf(Lists(), &AllObjectsSpawnInfo::missionBallTypeList)) others.push_back(info);
  // With false the balls aren't tied to the counts, so those that go aren't replaced.
  for (auto& info : others) info.CountBalls(false);
  normal = Run(SpawnNormalBalls());
  other = Run(SpawnOthers());
}

bool SpawnerFirstBall::IsFirstBallSpawnDone() const {
  return CurrentNormalBallAmount >= MaxNormalBallAmount && std::ranges::all_of(others, &ObjectSpawnInfo::IsComplete);
}

Routine SpawnerFirstBall::SpawnOthers() {
  // Doesn't ask whether coloured balls are allowed, so these begin to fall at once.
  for (; !std::ranges::all_of(others, &ObjectSpawnInfo::IsComplete);
       co_await Seconds(BallSpawnManager::FrameTime * float(WaitTimeObstacleBall)))
    for (auto& info : others) info.SpawnOnce(info.MaxAmount, false);
}

// Any of the entry's rows, or the one after the last.
const NormalBallSpawnListInfo* SpawnerFirstBall::NextRow() {
  std::size_t entry = counter % Lists().size();
  auto& rows = Lists()[entry].normalBallTypeList;
  if (rows.empty()) return nullptr;
  // The first entry decides the manner for all entries.
  bool isRandom = Lists()[0].firstBallSpawnType == FirstBallSpawnType::Random;
  auto& row = lastRows[entry];
  // In order, the step comes before the use: of three rows, the first ball takes row 1, then come
  // 2 and 0.
  row = (isRandom ? std::size_t(Random::Range(0, int(rows.size()))) : row + 1) % rows.size();
  return &rows[row];
}

Routine SpawnerFirstBall::SpawnNormalBalls() {
  auto& manager = *BallSpawnManager::Instance;
  for (; CurrentNormalBallAmount < MaxNormalBallAmount;
       co_await Seconds(BallSpawnManager::FrameTime * float(WaitTimeNormalBall))) {
    // Still passes through the wait in the loop's head, so it asks again after the usual pause.
    if (!manager.AreColouredBallsAllowed()) continue;
    ++counter;
    auto* row = NextRow();
    // With several entries this is the same remainder as in NextRow, so a row falls at the point
    // of its own entry. A lone entry goes round all points.
    auto point = manager.SpawnPointAt(int(Lists().size() > 1 ? counter % Lists().size() : counter));
    if (!row || !point) continue;
    auto [mainType, subType] = GetBallTypeData(*row);
    point->SpawnBall(mainType, {.MainType = mainType, .SubType = subType, .IsIced = row->iced});
    ++CurrentNormalBallAmount;  // one of no colour, too: it would be asked for again and again
  }
}
