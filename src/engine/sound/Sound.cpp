/*
 * Passes on what the game asks of sounds, voices and buses to the mixing desk of the current
 * world. Sound::Play gets a number from the desk, and the methods of Playing hand it back to say
 * which voice they mean. Number 0 counts as a voice that doesn't play.
 */
#include "engine/Sound.h"

#include "engine/sound/MixingDesk.h"
#include "engine/world/World.h"

// Looked up at each call, so a call reaches the desk of the world that is current at that moment.
static MixingDesk& Desk() { return *World::Now().sound; }

Sound::Sound(std::string_view path) : Asset(SoundData::Find(path)) {}
Playing Sound::Play(SoundWay way) const {
  Playing playing;
  // Without data the desk isn't asked and no voice begins.
  if (data) playing.number = Desk().Play(*static_cast<const SoundData*>(data), way);
  return playing;
}
float Sound::Length() const { return data ? float(static_cast<const SoundData*>(data)->Length()) : 0; }

bool Playing::IsPlaying() const { return number && Desk().IsPlaying(number); }
void Playing::Stop(float fadeSeconds) { Desk().Stop(number, fadeSeconds); }
void Playing::SetVolume(float volume, float fadeSeconds) { Desk().SetVolume(number, volume, fadeSeconds); }
void Playing::SetPitch(float pitch) { Desk().SetPitch(number, pitch); }
void Playing::SetPaused(bool paused) { Desk().SetPaused(number, paused); }
float Playing::Position() const { return Desk().Position(number); }

void Mixer::SetVolume(std::string_view bus, float volume, float fade) { Desk().SetBusVolume(bus, volume, fade); }
float Mixer::Volume(std::string_view bus) { return Desk().BusVolume(bus); }
void Mixer::SetPaused(std::string_view bus, bool paused) { Desk().SetBusPaused(bus, paused); }
void Mixer::Use(std::string_view snapshot, float seconds) { Desk().Use(snapshot, seconds); }
std::string Mixer::Snapshot() { return Desk().Snapshot(); }
double Mixer::Now() { return Desk().Now(); }
