// Where one sound of the game comes from. Played again it begins anew; single shots lie over each other.
#pragma once
#include "engine/Sound.h"

class SoundSource {
 public:
  Sound Clip;
  std::vector<Sound> Others;    // take turns with it: what is heard often would tire
  std::size_t Turn = 0;         // whose it is; one more each time
  Sound Then;                   // begins where the clip ends, and goes on until the source is stopped
  std::string Bus = "Effects";  // "Song" and a few others fade: see AudioManager
  float Volume = 1, Pitch = 1, Pan = 0;
  bool Loop = false;

  void Play(double afterSeconds = 0);  // exact to the sample
  void PlayOneShot();
  void Stop(float fadeSeconds = 0);
  bool IsPlaying() const;  // a single shot counts too
  void SetVolume(float volume, float fadeSeconds = 0);
  void SetPitch(float pitch);

 private:
  Playing Begin(const Sound& sound, bool loop, double afterSeconds) const;
  const Sound& Next();
  Playing song, rest;  // rest: Then
  std::vector<Playing> shots;
  double lastShot = -1;  // on the mixer's clock
};
