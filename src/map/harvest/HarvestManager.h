// Knows the crop fields of this page of the map.
#pragma once
#include "map/harvest/FieldManager.h"

class HarvestManager : public SceneSingleton<HarvestManager> {
 public:
  int GetFieldIndex(int level);              // of the field that it belongs to, from the lowest on; -1: none
  void ShowFieldsOf(int lastReleasedLevel);  // and hides those whose levels are still to come

 private:
  const std::vector<Ref<FieldManager>>& Fields();
  std::vector<Ref<FieldManager>> fieldManagers;  // in their order
};
