// The player's volumes, and the music events' place in the mix. The switches for sound and music set theirs to full or
// none; they also mute, see AudioManager::SetSoundAndMusicSnapShot.
#pragma once
#include "engine/Service.h"

enum class SceneType;

class BusAudioManager : public Entity {
 public:
  static inline Service<BusAudioManager> Instance;
  BusAudioManager();
  void ApplyVolumes();

  // 0 to 1, kept on the device.
  void OnPlayerMasterVolumeChange(float volume);
  void OnPlayerMusicVolumeChange(float volume);
  void OnPlayerSfxVolumeChange(float volume);
  static float PlayerMasterVolume();
  static float PlayerMusicVolume();
  static float PlayerSfxVolume();

  void SetPause(bool isPaused);   // music and ambience events, until the next map or level; AudioManager goes on
  void SetPause2(bool isPaused);  // music events only

  void SetSceneType(float value);  // what the events of all scenes can follow
  void OnSceneChange(SceneType type) { SetSceneType(float(type)); }

  Event<> OnChainBreakAction;       // the music's chain parameter becomes 1
  Event<> OnParameterChangeAction;  // after every change of a parameter

  static constexpr const char* sceneTypeParameterName = "SceneType";
  static constexpr const char* sceneIndexParameterName = "SceneIndex";
  static constexpr const char* stateSwitchParameterName = "StateSwitch";
  static constexpr const char* tempoParameterName = "Tempo";
  static constexpr const char* chainParameterName = "Chain";

 private:
  static const Connection sceneFocused, sceneLoaded;
  float masterVolume = 10, musicVolume = -8, sfxVolume = 10;  // in the mix: -80 is silent, 10 is full
};
