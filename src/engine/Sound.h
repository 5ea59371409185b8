// Sounds and the mixer they run through. Buses, their order and the snapshots stand in content/settings.json.
#pragma once
#include "engine/Content.h"

struct SoundWay {
  float volume = 1, pitch = 1, pan = 0;  // pan: -1 left, 1 right
  bool loop = false;
  const char* bus = "Effects";
  double delay = 0;  // seconds, exact to the sample
};

class Playing {  // a sound that was started; harmless when it has ended
 public:
  bool IsPlaying() const;
  void Stop(float fadeSeconds = 0);
  void SetVolume(float volume, float fadeSeconds = 0);
  void SetPitch(float pitch);
  void SetPaused(bool paused);
  float Position() const;  // seconds from the beginning of the sound

 private:
  friend class Sound;
  std::uint32_t number = 0;
};

class Sound : public Asset {  // "pop" is content/sound/pop.ogg
 public:
  Sound() = default;
  explicit Sound(std::string_view path);
  static Sound FromText(std::string_view path) { return path.empty() ? Sound() : Sound(path); }
  Playing Play(SoundWay way = {}) const;  // sound.Play({.volume = 0.5f}); one-shots lie over each other
  float Length() const;                   // seconds
};

class Mixer {
 public:
  static void SetVolume(std::string_view bus, float volume, float fadeSeconds = 0);
  static float Volume(std::string_view bus);
  static void SetPaused(std::string_view bus, bool paused);
  static void Use(std::string_view snapshot, float seconds = 0);  // volumes of all buses, beside those set above
  static std::string Snapshot();
  static double Now();  // seconds on the mixer's own clock
};
