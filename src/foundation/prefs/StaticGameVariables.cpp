/*
 * Reads whole numbers from the typed store, each with a built-in fallback for a key under which
 * nothing is stored yet. Nothing is cached or written here, so a newly stored value counts from
 * the next call on.
 */
#include "foundation/prefs/StaticGameVariables.h"

#include "engine/Describe.h"
#include "foundation/prefs/PlayerPrefsManager.h"

DESCRIBE(StaticGameVariables, ConsecutiveLevelPlay, ReturnToMap, PiggyOpeningLevel, EndlessOpeningLevel,
         DailyEventOpeningLevel, DailyRewardOpeningLevel, CrownOpeningLevel, TeamOpeningLevel, BattlePassOpeningLevel)

using Key = PlayerPrefsEnums;

// The fallback is returned, not stored: a changed number below also reaches players who have
// nothing stored.
static int Get(Key key, int fallback) { return PlayerPrefsManager::GetPrefValue<int>(key, fallback); }

int StaticGameVariables::ConsecutiveLevelPlay() { return Get(Key::ConsecutiveLevelPlay, 5); }
int StaticGameVariables::ReturnToMap() { return Get(Key::ReturnToMapLevel, 5); }
// 29 while nothing is stored; a stored 35 wins over it.
int StaticGameVariables::PiggyOpeningLevel() { return Get(Key::PiggyOpeningLevel, 29); }
int StaticGameVariables::EndlessOpeningLevel() { return Get(Key::EndlessOpeningLevel, 27); }
int StaticGameVariables::DailyEventOpeningLevel() { return Get(Key::DailyEventOpeningLevel, 24); }
int StaticGameVariables::DailyRewardOpeningLevel() { return Get(Key::DailyRewardOpeningLevel, 9); }
int StaticGameVariables::CrownOpeningLevel() { return Get(Key::CrownOpeningLevel, 21); }
int StaticGameVariables::TeamOpeningLevel() { return Get(Key::TeamOpeningLevel, 20); }
int StaticGameVariables::BattlePassOpeningLevel() { return Get(Key::BattlePassOpeningLevel, 17); }
