/*
 * Looks up crop fields by level in one table read from JSON. The search and the callers that index
 * All() by CountUpTo need it sorted by rising LevelBoundary.
 */
#include "map/harvest/HarvestFields.h"

#include "engine/Describe.h"

DESCRIBE(HarvestFieldInfo, FieldIndex, LevelBoundary, BoundLevelCount, CropCount, CropImage, Seeds, Plant, Crop)

static const Table<std::vector<HarvestFieldInfo>> fields{"map/harvest/HarvestFields.json"};

const std::vector<HarvestFieldInfo>& HarvestFields::All() { return *fields; }

const HarvestFieldInfo* HarvestFields::Of(int level) {
  // With fields ending at 10 and 20, level 10 gives the first, 11 the second and 21 none.
  auto found = std::ranges::lower_bound(*fields, level, {}, &HarvestFieldInfo::LevelBoundary);
  return found == fields->end() ? nullptr : &*found;
}
const HarvestFieldInfo* HarvestFields::EndingWith(int level) {
  auto* field = Of(level);
  return field && field->LevelBoundary == level ? field : nullptr;
}
int HarvestFields::CountUpTo(int lastOpenedLevel) {
  return int(std::ranges::count_if(*fields, [&](auto& field) { return field.LevelBoundary <= lastOpenedLevel; }));
}
int HarvestFields::GetClosestHarvestLevel(int lastOpenedLevel) {
  auto* field = Of(lastOpenedLevel + 1);
  return field ? field->LevelBoundary : -1;
}
