// Lets balls fall into the level, by the rules of the groups that its level file names.
#pragma once
#include "level/core/EditableBehaviour.h"
#include "level/core/ISaveLoad.h"
#include "level/core/SpawnGroupData.h"

using SpawnGroup = std::shared_ptr<SpawnGroupData>;  // part of the level's header

class SpawnPoint : public EditableBehaviour, public ISaveLoadSpawnPoint {
 public:
  void LoadData(const SpawnPointSaveData& data) override;
  SpawnPointSaveData SaveData() override;

  void TryToAddThisToSpawnPointsPerField();
  void TryToConnectAssignedSpawnDataGroup();  // again after its group was changed

  void StartAllEntrySpawns();  // from the beginning: the first group comes first
  void StopAllEntrySpawns();
  bool AreAllSpawnCorsDone() const;

  // False if the entry is full or has to wait, or its goal needs no more. Counting the ball is up to the caller.
  static bool CheckCanSpawn(SpawnGroupDataEntry& entry);
  bool TrySpawnBall(std::shared_ptr<SpawnGroupDataEntry> entry);
  Vector2 GetSpawnPositionInsideSpawnArea() const;
  Vector2 GetForceVector() const;  // the push that each ball gets
  Event<> OnBallSpawned;

  // The goals answer whether one of them needs more balls of a kind; without an answer it does.
  static inline Event<std::optional<bool>(const std::string& mainType, const std::string& subType)> IsMissionOpenFor;

  SpawnPointData Data;
  SpawnGroup ConnectedFirstSpawnData, ConnectedSpawnData;

 private:
  Routine StartFirstAndContiniousSpawns();
  Routine SpawnFirstEntryCor(std::shared_ptr<SpawnGroupDataEntry> entry);
  Routine SpawnEntryCor(std::shared_ptr<SpawnGroupDataEntry> entry);
  bool IsTimeForMissionBalls(float waited) const;

  Running SpawnStarterCor;
  std::vector<Running> SpawnCors;
};
