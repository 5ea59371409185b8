// Keep obstacles and goal balls in play, as many as the field's lists say. Of a kind that the level's goals want, no
// more come than they still need: one by one, or all together when none is left.
#pragma once
#include "engine/Component.h"
#include "older/spawn/ObjectSpawnInfo.h"

class SpawnerRefill : public Component {
 public:
  void StartSpawn();  // counts those that are there
  void StopSpawn() { spawning.Stop(); }
  virtual ObjectSpawnInfos Infos() const = 0;  // of what is to come

  int WaitTime = 2;  // frames from ball to ball

 protected:
  virtual int MostFor(const ObjectSpawnInfo& info, const MissionEntry& goal) const;  // in play

 private:
  int Refill(ObjectSpawnInfo& info);
  Routine Spawn();
  ObjectSpawnInfos infos;
  Running spawning;
};

class SpawnerObstacleBall : public SpawnerRefill {
 public:
  ObjectSpawnInfos Infos() const override;
};
class SpawnerMissionBall : public SpawnerRefill {
 public:
  ObjectSpawnInfos Infos() const override;

 private:
  int MostFor(const ObjectSpawnInfo& info, const MissionEntry& goal) const override;
};
