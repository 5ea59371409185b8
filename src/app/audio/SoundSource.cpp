/*
 * Plays the clips of one source in turn, either as a song, which replaces the one before, or as
 * shots that overlap. Stop and IsPlaying cover the song, what follows it and the shots, while
 * SetVolume and SetPitch leave running shots as they are.
 */
#include "app/audio/SoundSource.h"

#include "engine/Describe.h"

DESCRIBE(SoundSource, Clip, Others, Then, Bus, Volume, Pitch, Pan, Loop)

const Sound& SoundSource::Next() {
  // With two others the order is Clip, Others[0], Others[1], Clip; songs and shots share the
  // count.
  auto turn = Turn++ % (Others.size() + 1);
  return turn == 0 ? Clip : Others[turn - 1];
}
Playing SoundSource::Begin(const Sound& sound, bool loop, double afterSeconds) const {
  return sound.Play(
      {.volume = Volume, .pitch = Pitch, .pan = Pan, .loop = loop, .bus = Bus.c_str(), .delay = afterSeconds});
}
void SoundSource::Play(double afterSeconds) {
  song.Stop();
  rest.Stop();
  auto& clip = Next();
  song = Begin(clip, Loop, afterSeconds);
  // Pitch shortens the clip: 3 s at pitch 1.5 last 2 s, and Then begins right after. A looping
  // clip has no end to follow.
  if (Then && !Loop) rest = Begin(Then, true, afterSeconds + double(clip.Length() / Pitch));
}
void SoundSource::PlayOneShot() {
  std::erase_if(shots, [](auto& shot) { return !shot.IsPlaying(); });
  // Two that begin together would only be one that is louder.
  static constexpr double distance = 0.04;
  double now = Mixer::Now();
  shots.push_back(Begin(Next(), false, now == lastShot ? distance : 0));
  lastShot = now;
}
void SoundSource::Stop(float fadeSeconds) {
  song.Stop(fadeSeconds);
  rest.Stop(fadeSeconds);
  for (auto& shot : shots) shot.Stop(fadeSeconds);
}
bool SoundSource::IsPlaying() const {
  return song.IsPlaying() || rest.IsPlaying() ||
         std::any_of(shots.begin(), shots.end(), [](auto& shot) { return shot.IsPlaying(); });
}
void SoundSource::SetVolume(float volume, float fadeSeconds) {
  Volume = volume;
  song.SetVolume(volume, fadeSeconds);
  rest.SetVolume(volume);
}
void SoundSource::SetPitch(float pitch) {
  Pitch = pitch;
  song.SetPitch(pitch);
  rest.SetPitch(pitch);
}
