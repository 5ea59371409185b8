/*
 * Keeps no count of its own: the stock lives in the player prefs, where the shop adds to it too.
 */
#include "level/tools/Tool.h"

#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/rewards/GiftTypeExtensions.h"

DESCRIBE(Tool, AffectedTypes, Animation)

int Tool::Amount() const { return PlayerPrefsManager::GetPrefValue<int>(GetPlayerPrefsEnum(ToGiftType(kind))); }
void Tool::Add(int amount) { PlayerPrefsManager::AddValueToPrefValue(GetPlayerPrefsEnum(ToGiftType(kind)), amount); }
