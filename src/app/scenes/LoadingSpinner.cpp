// Something on a loading screen that turns a step once a second. Nothing uses it today.
#include "foundation/common/SlowBehaviour.h"

class LoadingSpinner : public SlowBehaviour {
  void SlowLateUpdate() override { object->SetLocalRotation(object->LocalRotation() + rotationStep); }

 public:
  float rotationStep = -45;  // degrees
};
DESCRIBE(LoadingSpinner, rotationStep)
