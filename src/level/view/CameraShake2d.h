// Explosions shake the game camera within its rig.
#pragma once
#include "engine/Component.h"

class CameraShake2d : public SceneSingleton<CameraShake2d> {
 public:
  void DoShake(float magnitude) { intensity = std::clamp(magnitude, 0.0f, 1.0f); }
  void AddShake(float magnitude) { DoShake(intensity + magnitude); }
  void SetIsScreenChanging(bool isChanging) { isScreenChanging = isChanging; }  // the camera is left alone meanwhile

  float intensity = 0;                                     // from 0 to 1
  float multiplier = 1;                                    // metres at most
  float duration = 1;                                      // seconds until the strongest shake is over
  float deadzone = 0.01f;                                  // below it there is none
  Curve intensityCurve{{{0, 1, -1, -1}, {1, 0, -1, -1}}};  // from the intensity to a part of the multiplier
  bool isScreenChanging = false;

 private:
  void OnLateUpdate() override;
};
