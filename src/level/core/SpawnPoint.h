// Lets balls fall into the level, by the rules of the group that its level file names.
#pragma once
#include "level/core/EditableBehaviour.h"
#include "level/core/ISaveLoad.h"
#include "level/core/SpawnGroupData.h"

class SpawnPoint : public EditableBehaviour, public ISaveLoadSpawnPoint {
 public:
  void LoadData(const SpawnPointSaveData& data) override;
  SpawnPointSaveData SaveData() override;

  SpawnPointData Data;

 private:
  void OnStart() override;
  Routine Spawn(std::shared_ptr<SpawnGroupDataEntry> entry);
};
