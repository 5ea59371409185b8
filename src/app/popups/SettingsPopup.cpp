/*
 * Fills the shared settings rows whenever the popup is enabled, and shows the level label and the
 * quit button only in a level. Focus refreshes just the notification toggle.
 */
#include "app/popups/SettingsPopup.h"

#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/PlayerPrefsManager.h"

DESCRIBE(SettingsPopup, Button_Settings_On_Music, Button_Settings_Off_Music, Button_Settings_On_Sound,
         Button_Settings_Off_Sound, IconVibrationOn, IconVibrationOff, notificationToggle, notificationGameobject,
         versionText, playfabID, levelLabel, Button_Settings_Quit_Variant, levelText, zendeskSupport, SetNotification)

void SettingsPopup::OnEnabled() {
  // This replaces PopupEnums::OnEnabled without calling it, so neither sequence 0 nor OnShown is
  // started from here.
  ShowVibration();
  // Anything but 1 shows as off here, while the settings page ignores values other than 0 and 1.
  ShowSound(PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::inGameSoundStatus, 1) == 1);
  ShowMusic();
  ShowVersion();
  ShowPlayer();
  ShowNotifications();
  HideRefusedNotifications();
  for (auto& part : {levelLabel, Button_Settings_Quit_Variant}) part->SetActive(SceneManagement::IsCurrentSceneLevel());
}

void SettingsPopup::OnFocus(bool hasFocus) {  // the player may have been to the device's settings
  if (hasFocus) ShowNotifications();
}
