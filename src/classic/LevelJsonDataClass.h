// The record of a level of the older kind: how it is played and what falls in. Ground, placed balls, obstacles and
// spawn points stand where every level file has them.
#pragma once
#include "classic/LevelSegmentation.h"
#include "classic/SpawnRecords.h"

// Settings of locks, chains and water, which older levels know by numbers. They win over those that the obstacles have.
// A number stands at the end of the obstacle's name: Lock_3 is lock 3. Locks and unlocks are counted together.
int NumberIn(const std::string& levelObjName);  // -1 if there is none
struct LockVariables {
  NormalBallType CollectionType = NormalBallType::Blank;
  int MaxCollectionAmount = 0, LockIndex = 0, ChainIdentifier = 0, UnlockIndex = 0;
};
struct ChainVariables {
  int ChainIdentifier = 0, UnlockIndex = 0;
};
struct WaterVariables {
  float distance = 0;
  int maxCollection = 0, identifier = 0, gameFieldidentifier = 0;
};

class LevelJsonDataClass {
 public:
  bool IsGiven() const { return isGiven; }  // the file has one
  std::size_t CountRows() const;            // of all lists
  std::size_t CountBalls() const;           // that can be in play at the same time, at most
  // What falls into a field, as the one above has left it. What a field doesn't say stays as it was there.
  void TakeListsOfField(int field, SpawnList& first, SpawnList& running) const;

  std::vector<SpawnInfoPerGameField> spawnInfosPerGameField;
  SpawnList normalBallSpawnInfo, firstlBallSpawnInfo;  // of fields that have none of their own
  int levelNumber = 0;
  int moves = 0;
  int star1 = 0, star2 = 0, star3 = 0;
  bool hardLevel = false;
  LevelSegmentation levelSegment = LevelSegmentation::A;
  int revisionNumber = 0;
  AllObjectsSpawnInfo collectibleInfo;  // the goals
  SpawnCondition spawnCondition;
  std::vector<ChainVariables> chainInfos;
  std::vector<LockVariables> chainLockInfos, lockInfos;
  std::vector<WaterVariables> waterInfos;

 private:
  void AfterReading() { isGiven = true; }
  bool isGiven = false;
};
