// Lets the balls fall in that a field begins with: coloured ones up to a number, and obstacles and goal balls.
#pragma once
#include "older/spawn/BallSpawnManager.h"
#include "older/spawn/ObjectSpawnInfo.h"

class SpawnerFirstBall : public Component {
 public:
  void StartSpawn();  // anew, by the lists of the field
  bool IsFirstBallSpawnDone() const;

  int WaitTimeNormalBall = 2, WaitTimeObstacleBall = 2;  // frames from ball to ball
  int CurrentNormalBallAmount = 0, MaxNormalBallAmount = 0;

 private:
  Routine SpawnNormalBalls();
  Routine SpawnOthers();
  const NormalBallSpawnListInfo* NextRow();

  ObjectSpawnInfos others;
  std::vector<std::size_t> lastRows;  // by the list's entries
  std::size_t counter = 0;            // of coloured balls so far: whose turn it is
  Running normal, other;
};
