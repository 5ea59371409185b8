#include "level/goals/MissionEntry.h"

#include "engine/Describe.h"

DESCRIBE(MissionEntry, MainType, SubType, CurrentAmount, MaxAmount, CurrentlyInGame)
DESCRIBE(MissionEntriesList, Entries)
