// What is heard whenever its object appears.
#include "engine/Component.h"
#include "engine/Sound.h"

class SoundWhenShown : public Component {
  void OnEnabled() override { Sound.Play(); }

 public:
  ::Sound Sound;
};
DESCRIBE(SoundWhenShown, Sound)
