/*
 * Brings all rows of the settings page up to date when SettingCanvas is called. When the game
 * regains focus, only the notification toggle is read again.
 */
#include "app/popups/SettingsCanvas.h"

#include "foundation/prefs/PlayerPrefsManager.h"

DESCRIBE(SettingsCanvas, Button_Settings_On_Music, Button_Settings_Off_Music, Button_Settings_On_Sound,
         Button_Settings_Off_Sound, IconVibrationOn, IconVibrationOff, notificationToggle, notificationGameobject,
         versionText, playfabID, zendeskSupport, SettingCanvas, SetNotification)

void SettingsCanvas::SettingCanvas() {
  ShowVibration();
  ShowMusic();
  int sound = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::inGameSoundStatus, 1);
  // A stored value other than 0 or 1 leaves both sound buttons as they were.
  if (sound == 0 || sound == 1) ShowSound(sound == 1);
  ShowPlayer();
  ShowVersion();
  ShowNotifications();
  HideRefusedNotifications();
}

void SettingsCanvas::OnFocus(bool hasFocus) {
  // Permission may have changed in the device's settings while the game was away.
  if (hasFocus) ShowNotifications();
}
