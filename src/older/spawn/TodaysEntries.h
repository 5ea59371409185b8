// The coloured balls of an older list as entries of today's spawn points.
#pragma once
#include "classic/SpawnRecords.h"
#include "level/files/SpawnGroupData.h"

// One for each entry of the list: they share out the number of balls.
std::vector<SpawnGroupDataEntry> TodaysEntriesOf(const SpawnList& list);
// The same for the balls that a field begins with: each has a number of its own.
std::vector<SpawnGroupDataEntry> TodaysFirstEntriesOf(const SpawnList& list);
