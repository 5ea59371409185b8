// Keeps coloured balls in play: as many as the field's lists say, by their colours.
#pragma once
#include "older/spawn/BallSpawnManager.h"

class SpawnerNormalBall : public Component {
 public:
  void StartSpawn();  // counts those that are there
  void StopSpawn() { spawning.Stop(); }

  int WaitTimeNormalBall = 2;  // frames from ball to ball

 private:
  struct NormalSpawnInfo {
    SpawnEntry entry;
    SpawnPointManager::Points SpawnPointsToSpawn;
    std::size_t LastSpawnedSpawnPointIndex = 0;  // whose turn it is
  };
  void AddEntries();
  void CountBalls();
  static void SpawnOne(NormalSpawnInfo& info);
  Routine Spawn();

  std::vector<NormalSpawnInfo> CurrentBalls;
  std::size_t LastIndexForAlreadyExistingBalls = 0;
  Running spawning;
};
