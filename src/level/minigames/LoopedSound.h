// A sound that goes on for as long as it is wanted. Whoever has it says so in each frame, and that it isn't any more
// when disabled.
#pragma once
#include "app/audio/AudioManager.h"

class LoopedSound {
 public:
  explicit LoopedSound(SoundName name, float volume = 1) : name(name), volume(volume) {}

  void SetIsWanted(bool isWanted) {
    if (std::exchange(isPlaying, isWanted) == isWanted) return;
    if (isWanted) AudioManager::Instance->PlaySound(name, {.loop = true, .volume = volume});
    else AudioManager::Instance->StopSound(name);
  }

 private:
  SoundName name;
  float volume;
  bool isPlaying = false;
};
