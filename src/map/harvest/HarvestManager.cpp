#include "map/harvest/HarvestManager.h"

DESCRIBE(FieldManager, highestLevel, BoundLevelCount)
DESCRIBE(HarvestManager, GetFieldIndex)

const std::vector<Ref<FieldManager>>& HarvestManager::Fields() {
  if (fieldManagers.empty()) {
    fieldManagers = object->Parent()->GetAllInChildren<FieldManager>();
    std::ranges::sort(fieldManagers, {}, [](auto& field) { return field->highestLevel; });
  }
  return fieldManagers;
}

int HarvestManager::GetFieldIndex(int level) {
  auto& fields = Fields();
  auto found = std::ranges::find_if(
      fields, [&](auto& field) { return level >= field->LowestLevel() && level <= field->highestLevel; });
  return found == fields.end() ? -1 : int(found - fields.begin());
}

void HarvestManager::ShowFieldsOf(int lastReleasedLevel) {
  for (auto& field : Fields()) field->object->SetActive(field->LowestLevel() <= lastReleasedLevel);
}
