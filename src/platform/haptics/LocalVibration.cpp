#include "platform/haptics/VibrationService.h"

DESCRIBE(Vibration, duration, amplitude)

// Plays a phone: it keeps in mind how it would have shaken.
class LocalVibration : public IVibrationService {
 public:
  void Vibrate(std::int64_t milliseconds) override { Shake(milliseconds, full); }
  void Vibrate(std::int64_t milliseconds, float amplitude) override {
    int strength = std::min(int(std::nearbyint(amplitude * full)), full);
    Shake(milliseconds, HasAmplitudeControl && strength > 0 ? strength : full);
  }

 private:
  static constexpr int full = 255;
  void Shake(std::int64_t milliseconds, int strength) {
    if (!HasVibrator) return;
    ++Count;
    LastDuration = int(milliseconds);
    LastStrength = strength;
  }
  bool HasVibrator = true;
  bool HasAmplitudeControl = true;  // without it all are equally strong
  int Count = 0, LastDuration = 0, LastStrength = 0;
};
DESCRIBE(LocalVibration, HasVibrator, HasAmplitudeControl, Count, LastDuration, LastStrength)
