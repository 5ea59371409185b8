#include "older/spawn/ObjectSpawnInfo.h"

#include "level/balls/BallBase.h"

void ObjectSpawnInfo::AddNewSpawnPointInfo(Ref<SpawnPoint> point, int most) {
  if (point) SpawnPointInfos.push_back({point, 0, most});
}

void ObjectSpawnInfo::SpawnOnce() {
  std::size_t count = SpawnPointInfos.size();
  for (std::size_t tries = 0; tries < count && !IsComplete(); ++tries) {
    auto& at = SpawnPointInfos[LastSpawnedSpawnPointIndex];
    LastSpawnedSpawnPointIndex = (LastSpawnedSpawnPointIndex + 1) % count;
    if (!at.SpawnPointStatus() || !at.SpawnPointToSpawn) continue;
    at.SpawnPointToSpawn->SpawnBall(type.MainType, {.MainType = type.MainType, .SubType = type.SubType});
    ++at.SpawnPointCurrentAmount;
    ++CurrentAmount;
  }
}
