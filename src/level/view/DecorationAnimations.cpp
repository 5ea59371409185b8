// Lets a decoration move a little, now and then.
#include "engine/Animator.h"
#include "engine/Component.h"

class DecorationAnimations : public Component {
  void OnStart() override { Run(Animate()); }
  Routine Animate() {
    Dice dice(std::uint32_t(object->Id()));  // its own: play draws the same balls with and without it
    for (;;) {
      int seconds = dice.Range(6, 10);
      Get<Animator>()->Trigger("Decoration");
      co_await Seconds(float(seconds));
    }
  }
};
DESCRIBE(DecorationAnimations)
