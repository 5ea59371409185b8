/*
 * Passes gravity and step length straight to the physics engine, which holds the current values.
 * On start, each manager begins to listen for remote fetches. After a successful one it reads its
 * own key through RemoteNumber, and without a usable number the value stays as it is.
 */
#include "level/core/PhysicsSettings.h"

#include "engine/Physics.h"
#include "foundation/remote/FireEventAndRemoteManager.h"

DESCRIBE(GravityManager, defaultValue, UpdateValue, ChangeFactor, Value)
DESCRIBE(TimeScaleManager, defaultValue, SetValue, Value)

// None if nobody has set it.
static std::optional<float> RemoteNumber(const char* key) {
  if (FireEventAndRemoteManager::RemoteConfigGetValue(key).empty()) return {};
  float number = FireEventAndRemoteManager::RemoteConfigGetFloatValue(key);
  if (!std::isnan(number)) return number;
  Log::Warning("Remote config {0} is NaN: {1}", key, FireEventAndRemoteManager::RemoteConfigGetValue(key));
  return {};
}

// After each successful fetch.
template <class Manager> static void FollowRemoteConfig(Manager* manager) {
  auto remote = FireEventAndRemoteManager::Instance;
  if (!remote) return;
  remote->FetchCompleted.Add(manager, [manager](FetchStatus status) {
    if (status == FetchStatus::Success) manager->TryUpdateValueFromRemoteConfig();
  });
}

Vector2 GravityManager::Value() const { return Physics::Gravity(); }
void GravityManager::SetValue(Vector2 value) { Physics::SetGravity(value); }
// With the default of -9.81, a gravity of -19.62 gives 2. A default of 0 gives 1, which avoids
// dividing by it.
float GravityManager::ChangeFactor() const { return defaultValue.y == 0 ? 1 : Value().y / defaultValue.y; }
bool GravityManager::TryUpdateValueFromRemoteConfig() {
  auto y = RemoteNumber(RemoteKey);
  if (y) UpdateValue(*y);
  return y.has_value();
}
void GravityManager::OnStart() {
  Log::Info("Default gravity y: {0}", defaultValue.y);
  Log::Info("Current gravity y: {0}", Value().y);
  FollowRemoteConfig(this);
}

float TimeScaleManager::Value() const { return Physics::Step(); }
void TimeScaleManager::SetValue(float value) {
  constexpr float longest = 0.1f;  // with longer ones balls fall through the ground
  // 0.1 itself is still accepted; a longer step leaves the current one in place.
  if (value <= longest) Physics::SetStep(value);
  else Log::Warning("Physics steps of {0} s are too long", value);
}
bool TimeScaleManager::TryUpdateValueFromRemoteConfig() {
  auto seconds = RemoteNumber(RemoteKey);
  if (seconds) SetValue(*seconds);
  // Tells that a number was found, not that it was accepted: 0.2 gives true though SetValue turns
  // it down.
  return seconds.has_value();
}
void TimeScaleManager::OnStart() { FollowRemoteConfig(this); }
