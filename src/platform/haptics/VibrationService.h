// The motor that makes the device shake in the player's hand.
#pragma once
#include "engine/Service.h"

struct Vibration {
  std::int64_t duration = 0;  // milliseconds
  float amplitude = 0;        // 0 to 1
};

class IVibrationService : public Entity {
 public:
  static inline Service<IVibrationService> Instance;
  virtual void Vibrate(std::int64_t milliseconds) = 0;  // as strongly as it can
  virtual void Vibrate(std::int64_t milliseconds, float amplitude) = 0;
  void Vibrate(Vibration vibration) { Vibrate(vibration.duration, vibration.amplitude); }
};
