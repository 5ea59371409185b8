// All spawn points of the running level. They lie below it and share the groups of the level's header.
#pragma once
#include "level/core/LevelInfo.h"
#include "level/core/SpawnPoint.h"

class BallBase;

class SpawnPointManager : public SceneSingleton<SpawnPointManager> {
 public:
  std::vector<std::shared_ptr<SpawnGroupDataEntry>> EntriesOf(const std::string& group);  // none: no such group
  bool TryGetSpawnPointForStuckBall(int fieldIndex, Ref<SpawnPoint>& spawnPoint) const;

  Template SpawnPointTemplate;
  int CurrentFieldIndex = 0;

 private:
  void OnEnabled() override;
  void ForgetBall(Ref<BallBase> ball);
  std::shared_ptr<LevelInfo> levelInfo;
};
