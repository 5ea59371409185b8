#include "foundation/prefs/PlayerPrefsManager.h"

#include "engine/Describe.h"

DESCRIBE(PlayerPrefsSingleEntry, EntryName, EntryType)
DESCRIBE(PlayerPrefsEntries, EntryList)
