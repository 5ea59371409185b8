// Clouds that drift each time their loading screen is shown.
#include "foundation/common/TweenSequence.h"

class LoadingScreenClouds : public Component {
  void OnEnabled() override { tweenSequence->StartSequence(0); }

 public:
  Ref<TweenSequence> tweenSequence;
};
DESCRIBE(LoadingScreenClouds, tweenSequence)
