// The game fields of a level: they are played one after another, from the highest index down to 0.
#pragma once
#include "engine/Component.h"

class LevelFieldsManager : public SceneSingleton<LevelFieldsManager> {
 public:
  int CurrentFieldIndex = 0, MaxFieldIndex = 0;
  Event<void(int previous, int current, int max)> OnCurrentFieldChange;
};
