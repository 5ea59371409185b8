// The older of the two systems. Coloured balls come one a frame or so; after those that a field begins with, new ones
// come only once the player has popped something.
#pragma once
#include "older/spawn/BallSpawnManager.h"
#include "older/spawn/ObjectSpawnInfo.h"

class BallSpawnRoutines : public Component {
 public:
  bool BallSpawnControl = false;   // the first balls still come
  bool clickControl = false;       // a coloured ball has gone
  int locationCounter = 0;         // of the spawn point that was used last
  int NormalBallCountControl = 0;  // the next colour, where they come in order
  int _firstControlTemp = 0;       // balls of the running round, where the first ones come in order

 private:
  void OnStart() override;
  void StartAllCreates();
  Routine CreateFirstBall();
  Routine CreateBall();
  Routine CreateSpecialBall();
  Routine CreateSpecialBalls(SpawnList list);
  void StartOthers();
  bool MustWaitFor(const ObjectSpawnInfos& infos) const;
  Routine CreateObstacleCollectibleBall();
  Routine CreateMissionCollectibleBall();

  void SelectFirstBallColor(int entry);
  void SelectBallColor(int entry);
  void CreatePercentages(const AllObjectsSpawnInfo& rows, int entry);
  void Create(const NormalBallSpawnListInfo& row, int entry);

  bool hasFirstBalls = false;     // coloured ones
  bool isFirstCreated = false;    // a ball after the first ones: special balls can come
  bool areSpecialsThere = false;  // they come once in a level
  std::vector<Running> creates, others;
};
