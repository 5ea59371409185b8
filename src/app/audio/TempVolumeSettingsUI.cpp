/*
 * Sets three sliders from the bus manager's player volumes each time the panel is enabled, so that
 * they agree with changes made elsewhere.
 */
#include "app/audio/TempVolumeSettingsUI.h"

#include "app/audio/BusAudioManager.h"

DESCRIBE(TempVolumeSettingsUI, masterSlider, musicSlider, sfxSlider)

void TempVolumeSettingsUI::OnEnabled() {  // the switches in the settings change them, too
  auto& buses = *BusAudioManager::Instance;
  masterSlider->Set(buses.PlayerMasterVolume());
  musicSlider->Set(buses.PlayerMusicVolume());
  sfxSlider->Set(buses.PlayerSfxVolume());
}
void TempVolumeSettingsUI::OnStart() {
  auto& buses = *BusAudioManager::Instance;
  // The handlers are methods of the bus manager itself, so a change does not pass through this
  // component.
  masterSlider->Changed.Add(&buses, &BusAudioManager::OnPlayerMasterVolumeChange);
  musicSlider->Changed.Add(&buses, &BusAudioManager::OnPlayerMusicVolumeChange);
  sfxSlider->Changed.Add(&buses, &BusAudioManager::OnPlayerSfxVolumeChange);
}
