// One goal of a level: so many things of one kind.
#pragma once
#include <string>
#include <vector>

struct MissionEntry {
  std::string MainType, SubType;
  int CurrentAmount = 0;
  int MaxAmount = 0;
  int CurrentlyInGame = 0;  // goal objects that are in play
};
struct MissionEntriesList {
  std::vector<MissionEntry> Entries;
};
