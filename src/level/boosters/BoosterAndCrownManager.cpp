/*
 * Keeps the choice of special balls made before a level and settles it when the level begins,
 * taking one from the stock where it has to be paid for.
 */
#include "level/boosters/BoosterAndCrownManager.h"

#include "app/flyins/GiftStock.h"
#include "app/flyins/UnlimitedBooster.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/rewards/GiftTypeExtensions.h"

DESCRIBE(BoosterAndCrownManager, rocketActive, bombActive, discoActive, crownLevelThree)

bool& BoosterAndCrownManager::IsActive(GiftType kind) {
  // Every kind but Rocket and Bomb ends at discoActive. Callers write through the reference.
  return kind == GiftType::Rocket ? rocketActive : kind == GiftType::Bomb ? bombActive : discoActive;
}

bool BoosterAndCrownManager::Take(GiftType kind) {
  // The choice is used up whatever the answer, even when the stock turns out to be empty.
  bool isChosen = std::exchange(IsActive(kind), false);
  if (UnlimitedBooster::Of(kind).Existed) return true;
  if (!isChosen || GiftStock::Of(kind) < 1) return false;
  PlayerPrefsManager::AddValueToPrefValue(GetPlayerPrefsEnum(kind), -1);
  return true;
}
