// Obstacles or goal balls of one kind that are to fall in, shared out among spawn points in turn.
#pragma once
#include "classic/BallTypeData.h"
#include "level/core/SpawnPoint.h"

struct MissionEntry;

struct ObjectSpawnPointInfo {
  Ref<SpawnPoint> SpawnPointToSpawn;
  SpawnEntry balls = std::make_shared<SpawnGroupDataEntry>();  // that count for this point, and the most of them
  bool SpawnPointStatus() const { return balls->CurrentAmount < balls->MaxAmount; }  // there is room
};

struct ObjectSpawnInfo {
  BallTypeData type;
  int MaxAmount = 0;
  std::vector<ObjectSpawnPointInfo> SpawnPointInfos{};
  std::size_t LastSpawnedSpawnPointIndex = 0;  // whose turn it is
  bool waitsAtFullPoint = false;               // or else passes on to the next
  int DestroyAllCounter = 0;                   // balls that the running refill still brings

  int CurrentAmount() const;
  bool IsComplete() const { return CurrentAmount() >= MaxAmount; }
  // The level's goal of this kind. None if there is none.
  const MissionEntry* Goal() const;

  // areReplaced: as they go, others may come
  void CountBalls(bool areReplaced = true);  // those that are there
  // At most one ball at each point, and no more than `most` in all. Says how many have come.
  int SpawnOnce(int most, bool areReplaced = true);
};
using ObjectSpawnInfos = std::vector<ObjectSpawnInfo>;

// What the rows of a list bring, of its obstacles or its goal balls. A list of several entries has an entry for each
// spawn point.
template <class Row> ObjectSpawnInfos InfosOf(const SpawnList& list, std::vector<Row> AllObjectsSpawnInfo::*rows);
