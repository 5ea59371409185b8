// The header of a level file: moves, stars, goals, and how balls come in.
#pragma once
#include <memory>

#include "classic/LevelSegmentation.h"
#include "level/core/GameLoopType.h"
#include "level/files/SpawnGroupData.h"
#include "level/files/Vector3.h"
#include "level/goals/MissionEntry.h"

class FieldIndexPosition {  // where the centre of a game field is
 public:
  FieldIndexPosition() = default;
  FieldIndexPosition(int index, Vector3 center) : FieldIndex(index) { SetFieldCenterPosition(center); }
  Vector3 FieldCenterPosition() const { return _fieldCenterPosition; }
  void SetFieldCenterPosition(Vector3 center) { _fieldCenterPosition = {center.x, center.y, CameraDepth}; }

  int FieldIndex = 0;

 private:
  void AfterReading() { SetFieldCenterPosition(_fieldCenterPosition); }
  static constexpr float CameraDepth = -10;
  Vector3 _fieldCenterPosition{0, 0, CameraDepth};
};
struct FieldIndexPositionList {
  std::vector<FieldIndexPosition> IndexPositions;
};

struct LevelInfo {
  int LevelNumber = 0;
  bool IsHardLevel = false;
  LevelSegmentation LevelSegment = LevelSegmentation::A;
  int RevisionNumber = 0;  // of the level's design, for analytics
  GameLoopType GameMode = GameLoopType::Default;
  SpawnGroupDataList SpawnData;
  MissionEntriesList MissionEntries;
  FieldIndexPositionList FieldPositions;
  SpawnConditionDataList SpawnConditions;
  int MoveLimit = 0;
  int StarScore1 = 0, StarScore2 = 0, StarScore3 = 0;

  // Without the switches the spawn point manager keeps its own values.
  bool OverrideMissionBallSpawnTriggerPercentage = false;
  float MissionBallSpawnTriggerPercentage = 0.5f;
  bool OverrideMissionBallSpawnTriggerMaxWaitTime = false;
  float MissionBallSpawnTriggerMaxWaitTime = 5;  // seconds

  // A level plays on such a copy. What keeps a part of it, such as a ball its spawn entry, can hold the whole copy
  // alive: std::shared_ptr<SpawnGroupDataEntry>(levelInfo, &entry).
  std::shared_ptr<LevelInfo> GetFreshCopyOfLevelInfo() const;
};

struct LevelInfoAsset {  // a header on its own, in content
  std::shared_ptr<LevelInfo> GetFreshCopyOfLevelInfo() const { return levelInfo.GetFreshCopyOfLevelInfo(); }
  LevelInfo levelInfo;
};
