/*
 * Turns stored preferences and the answers about notifications into what each settings row shows.
 * The Show methods only read; FlipNotifications is the one that stores something and passes the
 * player's choice on.
 */
#include "app/popups/SettingsRows.h"

#include "app/popups/NotificationSlots.h"
#include "engine/Storage.h"
#include "foundation/common/VersionChangeDetector.h"
#include "foundation/prefs/PlayerId.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/text/TextFit.h"

static constexpr Stored<int> notificationsSwitched{"notificationsSwitched"};  // by the player's hand, here

// Sets both halves, so exactly one of the pair is active whatever showed before.
static void ShowOneOf(Ref<Object> on, Ref<Object> off, bool isOn) {
  on->SetActive(isOn);
  off->SetActive(!isOn);
}

void SettingsRows::ShowVibration() {
  bool isOn = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::vibrationStatus, 1) != 0;
  ShowOneOf(IconVibrationOn, IconVibrationOff, isOn);
}
void SettingsRows::ShowMusic() {
  ShowOneOf(Button_Settings_On_Music, Button_Settings_Off_Music, StaticPlayerPref::IsMusicOn());
}
void SettingsRows::ShowSound(bool isOn) { ShowOneOf(Button_Settings_On_Sound, Button_Settings_Off_Sound, isOn); }

void SettingsRows::ShowPlayer() {
  playfabID->Text = "ID: " + playerId.Get();
  // Without an id the whole label goes, so a bare "ID: " is never seen.
  playfabID->object->SetActive(!playerId.Get().empty());
}
void SettingsRows::ShowVersion() {
  SetTextAndResizeOnce(*versionText, Texts::Get("Version") + ": " + VersionChangeDetector::CurrentVersion());
}

void SettingsRows::ShowNotifications() { notificationToggle->Set(NotificationSlots::AreAuthorized.Ask()); }
void SettingsRows::HideRefusedNotifications() {
  bool canAuthorize = !NotificationSlots::AreAuthorized.IsEmpty();
  // Asked = 1, switched = 0 and not authorized means the player said no to the question, and the
  // row goes. Once he has used the toggle here, switched is 1 and the row stays even while
  // notifications are off.
  bool isRefused =
      NotificationSlots::PermissionAsked == 1 && notificationsSwitched == 0 && !NotificationSlots::AreAuthorized.Ask();
  notificationGameobject->SetActive(canAuthorize && !isRefused);
}
void SettingsRows::FlipNotifications() {
  // From now on HideRefusedNotifications no longer takes missing permission for a refusal.
  notificationsSwitched = 1;
  notificationToggle->Set(!notificationToggle->IsOn);
  // Raised after the flip, so listeners get the new state.
  NotificationSlots::SwitchNotifications.Raise(notificationToggle->IsOn);
}
