// A level taller than the screen is cut into game fields, from 0 at the bottom upwards. Play begins in the highest one
// and moves down, one at a time.
#pragma once
#include "engine/Component.h"
#include "level/files/LevelInfo.h"

class LevelFieldsManager : public SceneSingleton<LevelFieldsManager> {
 public:
  void OnLevelDataLoaded(std::shared_ptr<LevelInfo> levelInfo);
  void DecreaseCurrentFieldIndexByOne();  // nothing happens in the lowest one
  Event<void(int previous, int current, int max)> OnCurrentFieldChange;

  int MaxFieldIndex() const { return int(FieldPositionsByIndex.IndexPositions.size()) - 1; }
  const FieldIndexPosition* GetFieldDataByIndex(int index) const;  // none for a field that there isn't
  const FieldIndexPosition* GetCurrentFieldData() const { return GetFieldDataByIndex(CurrentFieldIndex); }
  Vector3 GetFieldPositionByIndex(int index) const;  // its centre; (0, 0, -10) for a field that there isn't
  Vector3 GetCurrentFieldPosition() const { return GetFieldPositionByIndex(CurrentFieldIndex); }
  float BorderAbove(int index) const;  // halfway up to the next field; above the highest there is none
  bool IsMovingOn() const;             // balls fall to the next field, or the view follows them

  FieldIndexPositionList FieldPositionsByIndex;
  int CurrentFieldIndex = 0;

 private:
  void OnEnabled() override;
};
