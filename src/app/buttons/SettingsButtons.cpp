// The switches of the settings, and the consent that the first start asks for.
#include "app/audio/BusAudioManager.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/ButtonListeners.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneSlots.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"

using Manager = ButtonListenerManager;
static auto sound = Pressed(Buttons::Button_SoundOnOff).Always(&Manager::SoundOnOff);
static auto music = Pressed(Buttons::Button_MusicOnOff).Always(&Manager::MusicOnOff);
static auto vibration = Pressed(Buttons::Button_VibrationOnOff).Always(&Manager::VibrationOnOff);
static auto consent = Pressed(Buttons::Button_GDPR_Confirm).Always([](Ref<Object>) { Manager::ConfirmGDPR(); });

// Turns a stored switch over and returns its new state. A missing value counts as 1, so the first
// press gives false and stores 0; the next one finds 0, gives true and stores 1.
static bool Flip(PlayerPrefsEnums key) {
  bool isOn = PlayerPrefsManager::GetPrefValue<int>(key, 1) < 1;
  PlayerPrefsManager::SetPrefValue<int>(key, isOn);
  return isOn;
}
static void ShowIcon(Ref<Object> button, bool isOn) { button->Get<ButtonListeners>()->OpenCloseChildObjects(isOn); }

// The stored value mutes. The volume goes along, so that what was turned down to nothing is heard again.
void Manager::SoundOnOff(Ref<Object> button) {
  bool isOn = Flip(PlayerPrefsEnums::inGameSoundStatus);
  // The switch becomes the volume, true as 1 and false as 0. A volume between them, such as 0.4
  // from a slider, does not come back.
  BusAudioManager::Instance->OnPlayerSfxVolumeChange(isOn);
  ShowIcon(button, isOn);
}
// Writing the preference is enough, because VibrationBehaviour listens for that write and reads
// the new value.
void Manager::VibrationOnOff(Ref<Object> button) { ShowIcon(button, Flip(PlayerPrefsEnums::vibrationStatus)); }
void Manager::MusicOnOff(Ref<Object> button) {
  bool isOn = !StaticPlayerPref::IsMusicOn();
  StaticPlayerPref::SetIsMusicOn(isOn);
  BusAudioManager::Instance->OnPlayerMusicVolumeChange(isOn);
  ShowIcon(button, isOn);
}

static auto openConsent = SceneSlots::OpenConsent.Always([] {
  // The request can come while there is no WindowManager, and is dropped then.
  if (auto windows = WindowManager::Instance) windows->OpenWindow(windows->gdprPopup, WindowOpenOrders::NormalPriority);
});

void Manager::ConfirmGDPR() {
  // Any other value ends it before the popup is closed or the level is started.
  if (loadFirstLevel != 0) return;
  auto& windows = *WindowManager::Instance;
  windows.CloseWindow(windows.gdprPopup, 0, true);
  SceneManagement::Instance->StartFirstLevel();
}
