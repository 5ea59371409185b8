// Keeps the frame rate, whoever else sets one.
#include "engine/Component.h"

class TargetFramerateSetter : public LastingSingleton<TargetFramerateSetter> {
  void OnUpdate() override { Time::SetFrameRate(targetFramerate); }

 public:
  int targetFramerate = 60;
};
DESCRIBE(TargetFramerateSetter, targetFramerate)
