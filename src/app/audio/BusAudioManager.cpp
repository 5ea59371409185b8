/*
 * Combines the player's stored volumes with the fixed levels of the mix and hands the results to
 * the mixer. A changed volume is stored first, and ApplyVolumes then sets all three again. Scenes
 * act on the events in two ways: a focused one becomes the global scene type parameter, and a
 * loaded map or level lifts the pause.
 */
#include "app/audio/BusAudioManager.h"

#include "app/audio/AudioEvent.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Storage.h"

DESCRIBE(BusAudioManager, masterVolume, musicVolume, sfxVolume, OnPlayerMasterVolumeChange, OnPlayerMusicVolumeChange,
         OnPlayerSfxVolumeChange, SetPause, SetPause2, SetSceneType, OnChainBreakAction, OnParameterChangeAction)

static const Stored<float> playerMaster{"masterVolume", 1}, playerMusic{"musicVolume", 1}, playerSfx{"sfxVolume", 1};

const Connection BusAudioManager::sceneFocused =
    SceneManagement::SceneFocused.Always([](SceneType type) { Instance->OnSceneChange(type); });
const Connection BusAudioManager::sceneLoaded = SceneManagement::SceneLoaded.Always([](SceneType type) {
  if (type == SceneType::Map || type == SceneType::Level) Instance->SetPause(false);
});

BusAudioManager::BusAudioManager() {
  ApplyVolumes();
  SetSceneType(float(SceneType::MainMenu));
}

// Brings the mix level from the range -80 to 10 into 0 to 1, then scales it by the player's
// volume: -8 gives 72 / 90 = 0.8, and with the player at 0.5 it is 0.4.
static float VolumeOf(float player, float inMix) { return player * (inMix + 80) / 90; }
void BusAudioManager::ApplyVolumes() {
  Mixer::SetVolume("Master", VolumeOf(playerMaster, masterVolume));
  Mixer::SetVolume("Music", VolumeOf(playerMusic, musicVolume));
  Mixer::SetVolume("Effects", VolumeOf(playerSfx, sfxVolume));
}
void BusAudioManager::OnPlayerMasterVolumeChange(float volume) {
  playerMaster = volume;
  ApplyVolumes();
}
void BusAudioManager::OnPlayerMusicVolumeChange(float volume) {
  playerMusic = volume;
  ApplyVolumes();
}
void BusAudioManager::OnPlayerSfxVolumeChange(float volume) {
  playerSfx = volume;
  ApplyVolumes();
}
float BusAudioManager::PlayerMasterVolume() { return playerMaster; }
float BusAudioManager::PlayerMusicVolume() { return playerMusic; }
float BusAudioManager::PlayerSfxVolume() { return playerSfx; }

void BusAudioManager::SetPause(bool isPaused) {
  Mixer::SetPaused("EventMusic", isPaused);
  Mixer::SetPaused("EventSounds", isPaused);
}
void BusAudioManager::SetPause2(bool isPaused) { Mixer::SetPaused("EventMusic", isPaused); }

void BusAudioManager::SetSceneType(float value) {
  // Set before the raise, so that a listener who reads parameters finds the new value.
  AudioEvent::SetGlobalParameter(sceneTypeParameterName, value);
  OnParameterChangeAction.Raise();
}
