// Plays the first clip of its object's animator whenever it is told to. Nothing uses it today.
#pragma once
#include "engine/Component.h"

class AnimationPlayer : public Component {
 public:
  void Play();
};
