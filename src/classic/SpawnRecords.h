// How balls come into a level of the older kind, as its record holds it. A list of these entries is shared by the spawn
// points of a field; one of several entries has an entry for each point.
#pragma once
#include <string>
#include <vector>

#include "classic/BallKinds.h"

enum class NormalBallSpawnType { Random, OrderedRandom, PercentagesBall };  // how the colour is chosen
enum class MissionBallSpawnType { DestroySingle, DestroyAll };              // refill one by one, or when all are gone
enum class FirstBallSpawnType { Random, Continued };  // the same for the balls that a field begins with

struct NormalBallSpawnListInfo {
  ::NormalBallType normalBallType = ::NormalBallType::Blank;
  int amount = 0;  // its weight, or how many, by the way to choose
  bool iced = false;
};
struct ObstacleSpawnListInfo {
  ObstacleBallType obstacleType = ObstacleBallType::Blank;
  int amount = 0;  // in play
  ::NormalBallType ColorConvertColor = ::NormalBallType::Blank;
};
struct SpecialBallSpawnListInfo {
  SpecialBallType specialBallType = SpecialBallType::Blank;
  ::NormalBallType DiscoBallType = ::NormalBallType::Blank;
  int amount = 0;
};
struct MissionBallSpawnListInfo {  // of the variants, the one of its kind counts
  ::MissionBallType missionBallType = ::MissionBallType::Blank;
  int amount = 0;
  ::NormalBallType colorEnum = ::NormalBallType::Blank;
  CollectEnum collectEnum = CollectEnum::Blank;
  ColorCollectEnum colorCollectEnum = ColorCollectEnum::Blank;
  LineCollectEnum lineCollectEnum = LineCollectEnum::Blank;
  FragileCollectEnum fragileCollectEnum = FragileCollectEnum::Blank;
  HarvestCollectEnum harvestCollectEnum = HarvestCollectEnum::Blank;
  CollectUnderEnum collectUnderEnum = CollectUnderEnum::Blank;
  ColorWaterCollectEnum colorWaterCollectEnum = ColorWaterCollectEnum::Blank;
  CollectInfectedEnum collectInfectedEnum = CollectInfectedEnum::Blank;
  ChestCollectEnum chestCollectEnum = ChestCollectEnum::Blank;
  OpenCloseEnum openCloseEnum = OpenCloseEnum::Blank;
  BoulderEnum boulderEnum = BoulderEnum::Blank;
};

struct AllObjectsSpawnInfo {
  ::NormalBallSpawnType NormalBallSpawnType = ::NormalBallSpawnType::Random;
  ::MissionBallSpawnType MissionBallSpawnType = ::MissionBallSpawnType::DestroySingle;
  FirstBallSpawnType firstBallSpawnType = FirstBallSpawnType::Random;
  int BallSpawnCount = 100;  // coloured balls
  std::vector<NormalBallSpawnListInfo> normalBallTypeList;
  std::vector<ObstacleSpawnListInfo> obstacleTypeList;
  std::vector<MissionBallSpawnListInfo> missionBallTypeList;
  std::vector<SpecialBallSpawnListInfo> specialBallTypeList;

  int AmountOfColours() const;  // of all rows together
  bool IsEmpty() const;         // without any row
};
using SpawnList = std::vector<AllObjectsSpawnInfo>;

// The most coloured balls that a list keeps in play. Its first entry says how they are counted.
int MostNormalBalls(const SpawnList& running);

struct SpawnInfoPerGameField {
  SpawnList firstSpawnInfo, spawnInfo;  // once, when the field is entered, and from then on
  int gameFieldIndex = 0;
};

// What falls in changes when a goal is met, a chain breaks, a lock opens that held nothing, or a balloon bursts though
// the water is full. Numbers tell which; -2 is none.
struct SpawnInfoList {
  SpawnList Lists() const;  // as they hold from then on
  NormalBallSpawnType spawnType = NormalBallSpawnType::Random;
  int BallSpawnCount = 100;
  ::NormalBallType referenceNormalBallType = ::NormalBallType::Blank;
  ObstacleBallType referenceObstacleBallType = ObstacleBallType::Blank;
  ::MissionBallType referenceMissionBallType = ::MissionBallType::Blank;
  int chainIndex = -2, lockIndex = -2, waterIndex = -2;
  SpawnList spawnInfoList;
};
struct SpawnCondition {
  // The one that holds in the end, or none. Those without lists change nothing.
  const SpawnInfoList* SwapOf(int SpawnInfoList::*index, int number) const;
  const SpawnInfoList* SwapOfGoal(const std::string& mainType, const std::string& subType) const;  // as of today

  std::vector<SpawnInfoList> spawnInfoList;
};
