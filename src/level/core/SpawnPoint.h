// Lets balls fall into the level, by the rules of the groups that its level file names.
#pragma once
#include "level/core/EditableBehaviour.h"
#include "level/files/ISaveLoad.h"
#include "level/files/SpawnGroupData.h"

class BallBase;
using SpawnGroup = std::shared_ptr<SpawnGroupData>;  // both are parts of the level's header
using SpawnEntry = std::shared_ptr<SpawnGroupDataEntry>;

class SpawnPoint : public EditableBehaviour, public ISaveLoadSpawnPoint {
 public:
  void LoadData(const SpawnPointSaveData& data) override;
  SpawnPointSaveData SaveData() override;

  void TryToAddThisToSpawnPointsPerField();
  void TryToConnectAssignedSpawnDataGroup();  // again after its group was changed

  void StartAllEntrySpawns();  // from the beginning: the first group comes first; never after a win
  void StopAllEntrySpawns();
  bool AreAllSpawnCorsDone() const;

  static bool CheckCanSpawn(SpawnGroupDataEntry& entry);  // false while it is full or has to wait
  bool TrySpawnBall(SpawnEntry entry);  // false if no goal needs the ball; to count it is up to the caller
  // One of this kind, whatever its groups say. None if there is no such kind.
  Ref<BallBase> SpawnBall(const std::string& mainType, const SubTypeWithOptions& option);
  // Where balls come from. On a long screen that is higher up, so that they come from above there, too.
  Vector2 GetSpawnPosition() const;
  Vector2 GetSpawnPositionInsideSpawnArea() const;
  Vector2 GetForceVector() const;  // the push that each ball gets
  Event<> OnBallSpawned;

  // The goals say whether they need more balls of a kind. Where none of them is about it, nobody answers.
  static inline Event<std::optional<bool>(std::string mainType, std::string subType)> CanMissionSpawnMore;
  static inline Event<std::optional<bool>(std::string mainType)> CanObstaclesTakeMore;  // so do those that balls feed

  SpawnPointData Data;
  SpawnGroup ConnectedFirstSpawnData, ConnectedSpawnData;

 private:
  Routine StartFirstAndContiniousSpawns();
  Routine SpawnFirstEntryCor(SpawnEntry entry);
  Routine SpawnEntryCor(SpawnEntry entry);
  bool TrySpawnAndCount(SpawnEntry entry);
  void StartEntries(bool ofMissions);
  bool IsTimeForMissionBalls(float waited) const;

  Running SpawnStarterCor;
  std::vector<Running> SpawnCors;
};
