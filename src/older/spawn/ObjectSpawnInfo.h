// Balls of one kind that are to fall in, shared out among spawn points in turn.
#pragma once
#include "classic/BallTypeData.h"
#include "level/core/SpawnPoint.h"

struct ObjectSpawnPointInfo {
  Ref<SpawnPoint> SpawnPointToSpawn;
  int SpawnPointCurrentAmount = 0, SpawnPointMaxAmount = 0;
  bool SpawnPointStatus() const { return SpawnPointCurrentAmount < SpawnPointMaxAmount; }  // there is room
};

struct ObjectSpawnInfo {
  BallTypeData type;
  int CurrentAmount = 0, MaxAmount = 0;
  std::vector<ObjectSpawnPointInfo> SpawnPointInfos{};
  std::size_t LastSpawnedSpawnPointIndex = 0;  // whose turn it is

  void AddNewSpawnPointInfo(Ref<SpawnPoint> point, int most);
  bool IsComplete() const { return CurrentAmount >= MaxAmount; }
  void SpawnOnce();  // at most one ball at each point
};
