// The rules by which balls come into a level, as its header holds them. A group is a list of entries that spawn points
// name; all that name one group share its entries, and so their counters.
#pragma once
#include <string>
#include <vector>

#include "engine/Math.h"

struct SubTypeWithOptions {  // one of the sub types that an entry picks from
  std::string MainType, SubType;
  int Percentage = 0;                                                 // its weight in the choice
  bool IsIced = false;                                                // the ball gets ice
  int AmountToDestroy = 1;                                            // hits that a rock or ice ball takes
  std::string MainTypeToSpawn = "Rocket", SubTypeToSpawn = "Normal";  // what a ball of layered ice releases
};

enum class SpawnTypeEnum { Random, Ordered, Percentage };         // how the sub type is picked
enum class CheckFieldTypeEnum { CurrentField, AllFields, None };  // whose balls may be counted when re-linked
enum class SpawnTriggerTypeEnum { DestroySingle, DestroyAll };    // refill one by one, or when all are gone

struct SpawnGroupDataEntry {
  std::string MainType;
  std::vector<SubTypeWithOptions> SubTypesWithSliders;
  int CurrentAmount = 0;  // balls that count against it now
  int MaxAmount = 0;
  bool ShouldCheckMission = true;  // makes goal balls: begins late and asks the goals before each
  SpawnTypeEnum SpawnType = SpawnTypeEnum::Percentage;
  CheckFieldTypeEnum CheckFieldType = CheckFieldTypeEnum::CurrentField;
  SpawnTriggerTypeEnum SpawnTriggerType = SpawnTriggerTypeEnum::DestroySingle;
  float SpawnCooldown = 0.032f;  // seconds after each attempt
  int OrderedCounter = 0;        // of the last ordered pick
  bool IsWaitingDestroyAll = false;
};

struct SpawnGroupData {
  Color UIColor = Black;  // for the editor
  int SpawnGroupFieldIndex = -1;
  std::string SpawnGroupDataName;
  std::vector<SpawnGroupDataEntry> Entries;
};
struct SpawnGroupDataList {
  std::vector<SpawnGroupData> Datas;
};

// When its trigger fires, spawn points change from one group to another.
struct SpawnConditionData {
  struct SpawnGroupDataSwapData {
    std::string ChangeFromSpawnGroupDataName, ChangeToSpawnGroupDataName;
  };
  std::string ConditionTriggerName;
  std::vector<SpawnGroupDataSwapData> SwapDatas;
};
struct SpawnConditionDataList {
  std::vector<SpawnConditionData> Datas;
};
