// Particles that can be pulled to a target: the older they are, the closer they come. Nothing uses it today.
#include "engine/Drawing.h"

class ParticlesToTarget : public Component {
 public:
  Ref<Object> Target;
  Ref<Particles> system;  // its own if none is named

  Routine MoveParticles() {  // until the last has gone
    while (system->LiveCount() == 0) co_await NextFrame();
    while (system->LiveCount() > 0 && Target) {
      Vector2 target = Target->Position();
      system->MoveEach([target](Vector2 at, float left) { return target - (target - at) * left; });
      co_await EndOfFrame();
    }
  }

 private:
  void OnStart() override {
    if (!system) system = Get<Particles>();
    if (system) system->Play();
    else SetEnabled(false);
  }
};
DESCRIBE(ParticlesToTarget, Target, system, MoveParticles)
