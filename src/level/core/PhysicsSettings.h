// Gravity and the length of a physics step. Both live for the whole run and take values that are set remotely.
#pragma once
#include "foundation/common/SingleValueManager.h"

class GravityManager : public SingleValueManager<GravityManager, Vector2> {
 public:
  static constexpr const char* RemoteKey = "gravity";

  GravityManager() { defaultValue = {0, -9.81f}; }
  Vector2 Value() const override;
  void SetValue(Vector2 value) override;
  void UpdateValue(float y) { SetValue({0, y}); }
  float ChangeFactor() const;  // of gravity now against the default: obstacles that push balls push so much harder
  bool TryUpdateValueFromRemoteConfig();

 private:
  void OnStart() override;
};

class TimeScaleManager : public SingleValueManager<TimeScaleManager, float> {
 public:
  static constexpr const char* RemoteKey = "fixedTimeStep";

  TimeScaleManager() { defaultValue = 0.02f; }
  float Value() const override;         // seconds
  void SetValue(float value) override;  // up to 0.1; 0 or less changes nothing
  bool TryUpdateValueFromRemoteConfig();

 private:
  void OnStart() override;
};
