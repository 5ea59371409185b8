/*
 * Keeps the vibration switch in memory and hands a request to the platform service only while it
 * is on and the duration is above zero.
 */
#include "app/audio/VibrationBehaviour.h"

#include "foundation/prefs/PlayerPrefsManager.h"

DESCRIBE(VibrationBehaviour, IsVibrationEnabled, defaultVibration)

VibrationBehaviour::VibrationBehaviour() {
  constexpr auto key = PlayerPrefsEnums::vibrationStatus;
  IsVibrationEnabled = PlayerPrefsManager::GetOrSetPrefValue<int>(key, 1) != 0;
  PlayerPrefsManager::PlayerPrefsSetActions.Add(
      this, [this](PlayerPrefsEnums written, std::string, std::string, PlayerPrefsEntryType) {
        // Follows the switch while the game runs; the write of another preference leaves the flag
        // as it is.
        if (written == key) IsVibrationEnabled = PlayerPrefsManager::GetPrefValue<int>(key) != 0;
      });
}

// Ends in the form with an amplitude, since defaultVibration carries both numbers.
void VibrationBehaviour::Vibrate() { Vibrate(defaultVibration); }
void VibrationBehaviour::Vibrate(std::int64_t milliseconds) {
  if (IsVibrationEnabled && milliseconds > 0) IVibrationService::Instance->Vibrate(milliseconds);
}
void VibrationBehaviour::Vibrate(std::int64_t milliseconds, float amplitude) {
  if (IsVibrationEnabled && milliseconds > 0) IVibrationService::Instance->Vibrate(milliseconds, amplitude);
}
