#include "app/audio/SoundSource.h"

#include "engine/Describe.h"

DESCRIBE(SoundSource, Clip, Others, Bus, Volume, Pitch, Pan, Loop)

const Sound& SoundSource::Next() {
  auto turn = turns++ % (Others.size() + 1);
  return turn == 0 ? Clip : Others[turn - 1];
}
Playing SoundSource::Begin(bool loop, double afterSeconds) {
  return Next().Play(
      {.volume = Volume, .pitch = Pitch, .pan = Pan, .loop = loop, .bus = Bus.c_str(), .delay = afterSeconds});
}
void SoundSource::Play(double afterSeconds) {
  song.Stop();
  song = Begin(Loop, afterSeconds);
}
void SoundSource::PlayOneShot() {
  std::erase_if(shots, [](auto& shot) { return !shot.IsPlaying(); });
  // Two that begin together would only be one that is louder.
  static constexpr double distance = 0.04;
  double now = Mixer::Now();
  shots.push_back(Begin(false, now == lastShot ? distance : 0));
  lastShot = now;
}
void SoundSource::Stop(float fadeSeconds) {
  song.Stop(fadeSeconds);
  for (auto& shot : shots) shot.Stop(fadeSeconds);
}
bool SoundSource::IsPlaying() const {
  return song.IsPlaying() || std::any_of(shots.begin(), shots.end(), [](auto& shot) { return shot.IsPlaying(); });
}
void SoundSource::SetVolume(float volume, float fadeSeconds) {
  Volume = volume;
  song.SetVolume(volume, fadeSeconds);
}
void SoundSource::SetPitch(float pitch) {
  Pitch = pitch;
  song.SetPitch(pitch);
}
