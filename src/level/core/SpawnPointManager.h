// All spawn points of the running level, by game fields. They lie below it and share the groups of the level's header.
#pragma once
#include "level/balls/BallManager.h"
#include "level/core/SpawnPoint.h"
#include "level/files/LevelInfo.h"

class SpawnPointManager : public SceneSingleton<SpawnPointManager> {
 public:
  using Points = std::vector<Ref<SpawnPoint>>;
  Points PointsOf(int fieldIndex) const;

  // --- the level's data
  void OnLevelDataLoaded(std::shared_ptr<LevelInfo> levelInfo);
  void Initialize();  // when the spawn points are there
  bool TryAddToSpawnPointsPerField(Ref<SpawnPoint> spawnPoint);
  bool TryGetSpawnPointGroupData(const std::string& name, SpawnGroup& group) const;
  std::vector<std::string> GetAllSpawnGroupDataNames() const;
  bool IsWithoutGroups() const;  // a level of the older kind, which has other rules

  // --- fields. Play begins on the highest and goes down.
  void OnFieldIndexChanged(int previous, int current, int max);
  void SetCurrentFieldIndex(int index) { CurrentFieldIndex = index; }
  void SetMaxFieldIndex(int index) { MaxFieldIndex = index; }
  void SetCurrentFieldToMaxFieldIndex() { CurrentFieldIndex = MaxFieldIndex; }
  int CurrentFieldIndex = 0, MaxFieldIndex = 0;

  // --- spawning. False if the field has no spawn points.
  bool TryStartSpawnsForCurrentField() { return TryStartSpawnsForGivenFieldIndex(CurrentFieldIndex, true); }
  bool TryStartSpawnsForGivenFieldIndex(int fieldIndex, bool reconnectAllBalls);
  bool TryStopSpawnsForCurrentField() { return TryStopSpawnsForGivenFieldIndex(CurrentFieldIndex); }
  bool TryStopSpawnsForGivenFieldIndex(int fieldIndex);
  // Who lets balls fall from these points by other rules goes on, or stops, with them.
  Event<void(int fieldIndex, bool isStarted)> OnFieldSpawns;
  // Balls that are there already count against the entries of the current field.
  void TryReconnectAllBallsWithRelevantSpawnPoints();
  void SetAllBallsConnectedSpawnEntryNull();
  // A trigger of the level's spawn conditions has fired: spawn points change their groups.
  bool TryChangeSpawnFromCondition(std::string triggerId, int fieldIndex);
  Event<void(const std::string& triggerId)> OnTrigger;  // for who lets balls fall by other rules

  // --- where a ball can be put back
  bool TryGetRandomSpawnPoint(int fieldIndex, Ref<SpawnPoint>& spawnPoint) const;
  bool TryGetSpawnPointForStuckBall(int fieldIndex, Ref<SpawnPoint>& spawnPoint) const;
  bool TryGetSpawnPointFromSpawnGroupDataEntry(const SpawnEntry& entry, int fieldIndex,
                                               Ref<SpawnPoint>& spawnPoint) const;

  Template SpawnPointTemplate;
  // Entries that make goal balls begin when the others have this part of their balls, or after so many seconds.
  float MissionBallSpawnTriggerPercentage = 0.5f, MissionBallSpawnTriggerMaxWaitTime = 5;
  int playSpawnSoundForBallsCount = 4;

 private:
  void OnEnabled() override;
  std::vector<SpawnGroup> GroupsInPlay() const;
  void Connect(const BallManager::Balls& balls, SpawnEntry entry, int share) const;
  void CheckAndPlaySpawnSound();

  std::shared_ptr<LevelInfo> levelInfo;
  OrderedMap<std::string, SpawnGroup> SpawnGroupDatas;
  OrderedMap<std::string, SpawnConditionData> SpawnConditionSwapDatas;
  OrderedMap<int, Points> SpawnPointsPerField;
  int spawnBallAudioControl = 0;  // balls since the last sound
};
