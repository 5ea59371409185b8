// Makes the device shake, if the player likes that: the vibration switch decides.
//
//   VibrationBehaviour::Instance->Vibrate(bombVibration);
#pragma once
#include "platform/haptics/VibrationService.h"

class VibrationBehaviour : public Entity {
 public:
  static inline Service<VibrationBehaviour> Instance;
  VibrationBehaviour();

  void Vibrate();  // a short one
  void Vibrate(std::int64_t milliseconds);
  void Vibrate(std::int64_t milliseconds, float amplitude);  // 0 to 1
  void Vibrate(Vibration vibration) { Vibrate(vibration.duration, vibration.amplitude); }

  bool IsVibrationEnabled = true;
  Vibration defaultVibration{40, 0.5f};
};
