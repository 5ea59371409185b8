// What balls, obstacles, spawn points and areas of a level have in common: a size and a turn that the level's designer
// sets.
#pragma once
#include "engine/Component.h"

class EditableBehaviour : public Component {
 public:
  virtual void ApplyEdit();  // whenever they were changed
  virtual void ApplyRotation();
  virtual void ApplyScale();

  float ScaleX = 1, ScaleY = 1;
  float Rotation = 0;  // degrees
};
