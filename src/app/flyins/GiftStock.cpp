/*
 * Reads and adds to what the player holds, each kind in the place that keeps it. Lives go through
 * the events of RewardSlots, unlimited boosters through UnlimitedBooster, and plain counts through
 * the player prefs. Neither Of nor Add asks CanHold, so that is left to the caller.
 */
#include "app/flyins/GiftStock.h"

#include "app/flyins/RewardSlots.h"
#include "app/flyins/UnlimitedBooster.h"
#include "foundation/prefs/ConvertPref.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/rewards/GiftTypeExtensions.h"

bool GiftStock::CanHold(GiftType kind) {
  using enum GiftType;
  return IsBooster(kind) || IsSpecialBall(kind) || IsUnlimitedBooster(kind) || IsLifeType(kind) || kind == Coin ||
         kind == FreePlay || kind == HarvestHalfTime;
}

int GiftStock::Of(GiftType kind) {
  if (IsLifeType(kind)) return RewardSlots::CurrentLives.Ask().Life;
  if (IsUnlimitedBooster(kind)) return UnlimitedBooster::Of(kind).MinutesLeft();
  return PlayerPrefsManager::GetPrefValue<int>(GetPlayerPrefsEnum(kind));
}

void GiftStock::Add(GiftAmount gift) {
  auto [kind, amount] = gift;
  if (kind == GiftType::SingleLife) return RewardSlots::AddLife.Raise(amount);
  if (kind == GiftType::UnlimitedLife) return RewardSlots::AddUnlimitedLife.Raise(amount);
  if (kind == GiftType::HarvestHalfTime) return PlayerPrefsActions::Instance->HalfHarvestTimeControl(amount);
  if (IsUnlimitedBooster(kind)) return UnlimitedBooster::Add(kind, amount);
  // Kinds that are not added as plain counts have returned above, so only a count is summed and
  // written here: 3 rockets on top of 2 are stored as 5.
  int sum = AddWithinRange(Of(kind), amount);
  auto key = GetPlayerPrefsEnum(kind);
  if (kind == GiftType::Coin) PlayerPrefsManager::SetPrefValue(key, sum);
  else PlayerPrefsManager::SetPrefOnlyPrefValue(key, sum);  // what shows them counts along
}
