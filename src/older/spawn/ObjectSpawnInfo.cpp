/*
 * Turns the rows of a spawn list into one record for each kind of ball, and spawns by it while
 * keeping count at every spawn point. InfosOf builds the records, CountBalls enters the balls that
 * are there already, and SpawnOnce then adds new ones in turn. The counts lie in shared entries
 * that are also handed to the balls where these are to be replaced.
 */
#include "older/spawn/ObjectSpawnInfo.h"

#include "level/balls/BallManager.h"
#include "level/goals/MissionsManager.h"
#include "older/spawn/BallSpawnManager.h"

static bool IsSame(const BallTypeData& a, const BallTypeData& b) {
  return a.MainType == b.MainType && a.SubType == b.SubType;
}

template <class Row> ObjectSpawnInfos InfosOf(const SpawnList& list, std::vector<Row> AllObjectsSpawnInfo::*rows) {
  auto& manager = *BallSpawnManager::Instance;
  ObjectSpawnInfos infos;
  for (std::size_t entry = 0; entry < list.size(); ++entry)
    for (auto& row : list[entry].*rows) {
      auto type = GetBallTypeData(row);
      if (!type.IsKnown()) continue;
      // Rows of the same kind are merged, so their amounts add up in one record.
      auto info = std::ranges::find_if(infos, [&](auto& other) { return IsSame(other.type, type); });
      if (info == infos.end()) info = infos.insert(infos.end(), {.type = type});
      info->MaxAmount += row.amount;
      // A lone entry offers its full amount at every point, and the record's MaxAmount limits the
      // total. Two entries of 2 and 3 give a total of 5, with room for 2 at point 0 and 3 at point
      // 1.
      auto points =
          list.size() == 1 ? manager.SpawnPoints() : SpawnPointManager::Points{manager.SpawnPointAt(int(entry))};
      for (auto& point : points) {
        if (!point) continue;
        info->SpawnPointInfos.push_back({point});
        info->SpawnPointInfos.back().balls->MaxAmount = row.amount;
      }
    }
  return infos;
}
// The template's body is in this file, so each row type in use has to be named here or it won't
// link.
template ObjectSpawnInfos InfosOf(const SpawnList&, std::vector<ObstacleSpawnListInfo> AllObjectsSpawnInfo::*);
template ObjectSpawnInfos InfosOf(const SpawnList&, std::vector<MissionBallSpawnListInfo> AllObjectsSpawnInfo::*);

int ObjectSpawnInfo::CurrentAmount() const {
  int amount = 0;
  for (auto& at : SpawnPointInfos) amount += at.balls->CurrentAmount;
  return amount;
}

const MissionEntry* ObjectSpawnInfo::Goal() const {
  // The pointer leads into the manager's own entries and is good only as long as these stay in
  // place.
  for (auto& goal : MissionsManager::Instance->MissionEntries->Entries)
    if (goal.CheckTypeSimilarity(type.MainType, type.SubType)) return &goal;
  return nullptr;
}

// Those that the level file has placed come on top of the others.
void ObjectSpawnInfo::CountBalls(bool areReplaced) {
  // Also keeps the remainder below from dividing by zero. Call this once for a fresh record, as a
  // second call would count the same balls again.
  if (SpawnPointInfos.empty()) return;
  for (auto& ball : BallManager::Instance->GetBallsByMainAndSubType(type.MainType, type.SubType)) {
    if (!ball || ball->isDestroyed) continue;
    auto& balls = SpawnPointInfos[LastSpawnedSpawnPointIndex].balls;
    LastSpawnedSpawnPointIndex = (LastSpawnedSpawnPointIndex + 1) % SpawnPointInfos.size();
    if (areReplaced) ball->SetConnectedSpawnEntry(balls);
    ++balls->CurrentAmount;
    if (!BallSpawnManager::Instance->IsPlaced(*ball)) continue;
    // Raising both limits keeps placed balls from using up the amount: with 5 to come and 2
    // placed, the limit is 7 and five still fall.
    ++MaxAmount;
    ++balls->MaxAmount;
  }
}

int ObjectSpawnInfo::SpawnOnce(int most, bool areReplaced) {
  int spawned = 0;
  std::size_t count = SpawnPointInfos.size();
  for (std::size_t tries = 0; tries < count && CurrentAmount() < most; ++tries) {
    auto& at = SpawnPointInfos[LastSpawnedSpawnPointIndex];
    // Breaks off before the turn moves on, so the next call tries the same point again.
    if (!at.SpawnPointStatus() && waitsAtFullPoint) break;
    // Moves on before the checks below, so that a full or missing point can't hold up the others.
    LastSpawnedSpawnPointIndex = (LastSpawnedSpawnPointIndex + 1) % count;
    if (!at.SpawnPointStatus() || !at.SpawnPointToSpawn) continue;
    auto ball = at.SpawnPointToSpawn->SpawnBall(type.MainType, {.MainType = type.MainType, .SubType = type.SubType});
    if (ball && areReplaced) ball->SetConnectedSpawnEntry(at.balls);
    ++at.balls->CurrentAmount;
    ++spawned;
  }
  return spawned;
}
