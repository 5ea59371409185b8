// What the settings page and the settings popup show alike: the state of each switch, and who the player is. The
// switches themselves are buttons with an action of their own.
#pragma once
#include "engine/View.h"

class SettingsRows {
 public:
  Ref<Object> Button_Settings_On_Music, Button_Settings_Off_Music;
  Ref<Object> Button_Settings_On_Sound, Button_Settings_Off_Sound;
  Ref<Object> IconVibrationOn, IconVibrationOff;
  Ref<Toggle> notificationToggle;
  Ref<Object> notificationGameobject;  // its row
  Ref<Label> versionText, playfabID;

  void ShowPlayer();  // also when he signs in or out here

 protected:
  ~SettingsRows() = default;
  void ShowVibration();
  void ShowMusic();
  void ShowSound(bool isOn);
  void ShowVersion();
  void ShowNotifications();
  void HideRefusedNotifications();  // the row of a player who said no when asked, or of a game that sends none
  void FlipNotifications();
};
