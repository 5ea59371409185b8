// A sound that belongs to what is seen: it is heard whenever its object appears, or when an animation calls it.
#include "engine/Component.h"
#include "engine/Sound.h"

class SoundEffect : public Component {
  void OnEnabled() override {
    if (PlaysAtOnce) Play();
  }

 public:
  void Play() { Sound.Play(); }

  ::Sound Sound;
  bool PlaysAtOnce = true;
};
DESCRIBE(SoundEffect, Sound, PlaysAtOnce, Play)
