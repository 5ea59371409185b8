/*
 * Stores what the player has already taken beside the road, and joins it with the record from
 * elsewhere by keeping the higher level of each kind. SaveToPrefs limits the levels by the last
 * opened one, so that a merged record can't run ahead of it.
 */
#include "liveops/records/TakenBesideRoad.h"

#include "engine/Describe.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "map/harvest/HarvestFields.h"

DESCRIBE(TakenBesideRoad, harvestedFromLevel, chestClaimLevel, wheels)

using Key = PlayerPrefsEnums;
static void Mark(Key key, int value) { PlayerPrefsManager::SetPrefValue(key, value); }

TakenBesideRoad TakenBesideRoad::LoadFromPrefs() {
  return {PlayerPrefsManager::GetPrefValue<int>(Key::harvestedFromLevel),
          PlayerPrefsManager::GetPrefValue<int>(Key::chestClaimLevel), TurnedWheels::Load()};
}

void TakenBesideRoad::MergeWith(const TakenBesideRoad& elsewhere) {
  harvestedFromLevel = std::max(harvestedFromLevel, elsewhere.harvestedFromLevel);
  chestClaimLevel = std::max(chestClaimLevel, elsewhere.chestClaimLevel);
  wheels.MergeWith(elsewhere.wheels);
}

static void SaveHarvest(int harvested, int won) {
  int fields = HarvestFields::CountUpTo(won);
  auto* last = fields > 0 ? &HarvestFields::All()[std::size_t(fields - 1)] : nullptr;
  int ripe = last ? last->LevelBoundary : 0;
  // With boundaries at 10, 20 and 30 and 25 levels won, ripe is 20. A harvest up to 12 leaves 20
  // as the available one; a harvest up to 20 leaves none, stored as -1.
  harvested = harvested == TakenBesideRoad::all ? ripe : std::min(harvested, won);
  Mark(Key::lastAvailableHarvest, harvested < ripe ? ripe : -1);
  Mark(Key::harvestedFromLevel, harvested);
  Mark(Key::latestHarvestedFromLevel, harvested);
  Mark(Key::lastUnlockedHarvestField, last ? last->FieldIndex : -1);
  Mark(Key::harvestTutorial, harvested > 0);
}

void TakenBesideRoad::SaveToPrefs(int lastOpenedLevel) const {
  SaveHarvest(harvestedFromLevel, lastOpenedLevel);
  Mark(Key::chestClaimLevel, std::min(chestClaimLevel, lastOpenedLevel + 1));
  // The limits apply to a copy, so the record itself keeps its values.
  auto turned = wheels;
  turned.LastClaim = std::min(turned.LastClaim, lastOpenedLevel);
  turned.AllUpTo = std::min(turned.AllUpTo, lastOpenedLevel);
  TurnedWheels::Save(turned);
}
