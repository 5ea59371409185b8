// The bed of a crop field beside the road. Each level of the field that is won sows some of its plants; with the last
// one they are grown, and ripe until they have been harvested.
#pragma once
#include "engine/View.h"
#include "map/harvest/HarvestFields.h"

class FieldManager : public Component {
 public:
  int highestLevel = 0;    // of its field
  Ref<Object> FieldCrops;  // above its plants
  const HarvestFieldInfo& Info() const { return *HarvestFields::Of(highestLevel); }

  void Show(int lastOpenedLevel, bool isRipe);
  bool IsRipe() const { return bool(shine); }
  std::vector<Ref<Object>> Crops() const { return FieldCrops->Children(); }
  void StopShining();

 private:
  void OnUpdate() override;
  Ref<Object> shine;  // around a ripe bed
  float seconds = 0;  // since it has come into view
};
