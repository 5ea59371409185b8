// Keeps the frame rate that is stored, whoever else sets one.
#include "engine/Component.h"
#include "foundation/prefs/StaticPlayerPref.h"

class TargetFramerateSetter : public LastingSingleton<TargetFramerateSetter> {
  void OnUpdate() override { Time::SetFrameRate(StaticPlayerPref::TargetFrameRate()); }
};
DESCRIBE(TargetFramerateSetter)
