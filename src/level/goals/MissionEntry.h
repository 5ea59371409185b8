// One goal of a level: so many things of one kind.
#pragma once
#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/OrderedMap.h"

struct MissionEntry {
  // Whether it also counts a thing of another kind.
  static inline Event<bool(const MissionEntry&, const std::string& mainType, const std::string& subType)> AlsoCounts;

  bool CheckTypeSimilarity(const std::string& mainType, const std::string& subType) const;
  bool IsMissionCompleted() const { return CurrentAmount >= MaxAmount; }
  bool CanIncreaseMissionCurrentAmount(const std::string& mainType, const std::string& subType) const;
  bool CheckMissionAndIncreaseIfMatch(const std::string& mainType, const std::string& subType);  // by one
  std::string SpawnTrigger() const { return "Mission/" + MainType + "/" + SubType; }             // fires when it is met
  int GetSpawneableAmount() const { return MaxAmount - CurrentAmount - CurrentlyInGame; }
  bool CanSpawnMore() const { return GetSpawneableAmount() > 0; }

  // A thing of this kind comes into play or leaves it. Each has a key, and takes back only what it has added.
  bool TryIncreaseCurrentlyInGame(const std::string& mainType, const std::string& subType, int objectKey);
  bool TryDecreaseCurrentlyInGame(const std::string& mainType, const std::string& subType, int objectKey);

  std::string MainType, SubType;
  int CurrentAmount = 0;  // collected so far
  int MaxAmount = 0;
  int CurrentlyInGame = 0;                                    // goal objects that are in play
  OrderedMap<int, int> ObjectsToManipulateCurrentlyInGame{};  // how many each of them counts for; not stored
};
struct MissionEntriesList {
  std::vector<MissionEntry> Entries;
};
