/*
 * Adds up the playing voices to stereo sound, in parts of up to 64 frames. For each part the buses
 * work out their volumes first, then the voices add their samples, and when all parts are done
 * Limit tames the sum. The clock counts mixed frames, so it moves only through Mix, called from
 * outside or, where no speaker is open, by Pass. One mutex guards voices, buses and clock. It
 * isn't recursive, so helpers such as FindVoice, FindBus and Silence rely on the caller's lock.
 */
#include "engine/sound/MixingDesk.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/sound/Speaker.h"

DESCRIBE(BusSettings, name, parent, volume)
DESCRIBE(SnapshotSettings, name, volumes)
DESCRIBE(SoundSettings, buses, snapshots)

static constexpr float softly = 0.005f;                    // seconds: a volume that jumps would click
static constexpr float ending = 0.08f, songEnding = 0.1f;  // of what is stopped at once: any faster sounds torn off
static constexpr int partLength = 64;                      // volumes change evenly within a part
static constexpr std::size_t mostVoices = 64;

MixingDesk::MixingDesk(SoundSettings s) : settings(std::move(s)) {
  // MakeRoom only lets a voice fade, so there can be more than 64 for a while; the vector has to
  // grow only past 128.
  voices.reserve(2 * mostVoices);
  for (auto& b : settings.buses) {
    auto bus = std::make_unique<Bus>();
    bus->name = b.name;
    bus->volume = Ramp(b.volume);
    // Searches only the buses made so far. MixPart needs that order as well, with a parent's
    // volume ready before its children's. Each bus has its own allocation, so pointers to it
    // survive the growth of the vector.
    for (auto& other : buses)
      if (other->name == b.parent) bus->parent = other.get();
    buses.push_back(std::move(bus));
  }
  // FindBus falls back on the first bus, so there has to be one.
  if (buses.empty()) buses.push_back(std::make_unique<Bus>());
  if (!settings.snapshots.empty()) Use(settings.snapshots[0].name, 0);
  // Comes last, when buses and volumes are set up, as Mix may be called from another thread.
  Speaker::Connect(this);
}
MixingDesk::~MixingDesk() { Speaker::Connect(nullptr); }

// --- volumes
void MixingDesk::Ramp::Go(float to, float seconds) {
  target = to;
  // Seconds become frames: 0.005 gives 240. If none are left, the volume is there at once.
  left = int(seconds * rate);
  if (left <= 0) now = to;
}
void MixingDesk::Ramp::Advance(int count) {
  if (count >= left) {
    now = target;
    left = 0;
  } else {
    // Takes the share of the remaining way that fits the remaining time, which makes a straight
    // line. From 1 to 0 in 240 frames, the first 64 lead to 0.733 with 176 left, the next 64 to
    // 0.467.
    now += (target - now) * float(count) / float(left);
    left -= count;
  }
}
MixingDesk::Step MixingDesk::Advance(Ramp& ramp, int count) {
  Step step;
  step.from = ramp.Now();
  ramp.Advance(count);
  step.to = ramp.Now();
  return step;
}

// --- mixing
void MixingDesk::Mix(float* out, int count) {
  std::lock_guard lock(mutex);
  // Voices add to what is there, so it has to begin at zero. Without out, clock and positions go
  // on but no sound is worked out.
  if (out) std::fill(out, out + 2 * count, 0.0f);
  for (int done = 0; done < count; done += partLength)
    MixPart(out ? out + 2 * done : nullptr, std::min(partLength, count - done));
  for (int done = 0; out && done < count; done += partLength) Limit(out + 2 * done, std::min(partLength, count - done));
}

// Where much is heard at once, all of it becomes quieter for a moment. What still stands out is bent, not cut.
void MixingDesk::Limit(float* out, int count) {
  constexpr float loud = 0.8f, room = 1 - loud;
  constexpr float recovery = 0.01f;  // of what is missing, in each part: most is back after a quarter of a second
  float most = 0;
  for (int i = 0; i < 2 * count; ++i) most = std::max(most, std::abs(out[i]));
  // A peak of 1.6 makes this 0.5, and limit drops there within this part. After that it creeps
  // back by a hundredth of what is missing: 0.505 in the next quiet part.
  float fitting = std::min(1.0f, loud / std::max(most, loud)), before = limit;
  limit = std::min(fitting, limit + (1 - limit) * recovery);
  if (limit > 0.9999f) limit = 1;
  for (int i = 0; i < 2 * count; ++i) {
    // Glides from the old limit to the new one, as a jump would click; i / 2 gives both sides of a
    // frame the same factor.
    out[i] *= before + (limit - before) * float(i / 2 + 1) / float(count);
    // The glide comes too late for a peak early in the part. What is above 0.8 is squeezed into
    // the last 0.2, so 1.0 becomes about 0.95 and nothing passes 1.
    if (float size = std::abs(out[i]); size > loud)
      out[i] = std::copysign(loud + room * std::tanh((size - loud) / room), out[i]);
  }
}

void MixingDesk::MixPart(float* out, int count) {
  for (auto& bus : buses) {
    // Asked before the volumes advance, so the part in which a pause fades out is still heard.
    bus->isStill = bus->presence.IsSilent() || (bus->parent && bus->parent->isStill);
    bus->step = Advance(bus->volume, count) * Advance(bus->inSnapshot, count) * Advance(bus->presence, count);
    if (bus->parent) bus->step = bus->step * bus->parent->step;
  }
  for (auto& voice : voices) MixVoice(voice, out, count);
  clock += count;
}

void MixingDesk::MixVoice(Voice& v, float* out, int count) {
  // On a still bus a voice keeps its position and its fades, and goes on from there later.
  if (v.isOver || v.bus->isStill || v.start >= clock + count) return;
  // Silence means two things: a voice that was ending is over, one that is paused stays and keeps
  // its position.
  if (v.presence.IsSilent()) {
    v.isOver = v.isEnding;
    return;
  }
  // A voice may begin within the part: if it starts 10 frames after the clock, the first 10 stay
  // untouched.
  int first = int(std::max<std::int64_t>(v.start - clock, 0));
  if (recording && v.start >= clock) recording->Note(v.sound->path, double(v.start - recordedFrom) / rate);
  // Samples of the sound per frame mixed: at 44100 and pitch 1 this is 0.91875, or 58.8 for a full
  // part.
  double step = double(v.pitch) * v.sound->rate / rate, end = v.position + step * (count - first);
  // Leaves before position and fades advance, so nothing of the beginning is lost while it waits.
  if (out && v.samples && !v.samples->HasUntil(end)) return;  // it is still being read

  Step volume = Advance(v.volume, count) * Advance(v.presence, count) * v.bus->step;
  if (out && v.samples) {
    float change = (volume.to - volume.from) / float(count);
    for (int i = first; i < count; ++i) {
      double at = v.position + step * (i - first);
      float now = volume.from + change * float(i);
      out[2 * i] += v.samples->At(at, 0, v.loops) * v.left * now;
      out[2 * i + 1] += v.samples->At(at, 1, v.loops) * v.right * now;
    }
  }
  v.position = end;
  if (v.samples) v.samples->Forget(end);
  v.isOver = !v.loops && v.position >= double(v.sound->count);
}

// --- time
void MixingDesk::Pass(float seconds) {
  SoundData::PrepareOne();
  if (!Speaker::IsOpen()) {
    // The fraction of a frame is carried over, or the clock would fall behind: of 801.6 frames 801
    // are mixed now and 0.6 is kept.
    owed += double(seconds) * rate;
    int count = int(owed);
    owed -= count;
    if (recording) MixToRecording(count);
    else Mix(nullptr, count);
  }
  DropEnded();
}
void MixingDesk::Record(const std::filesystem::path& file) {
  SoundData::Listen();
  recording = std::make_unique<Recording>(file);
  recordedFrom = clock;
}
void MixingDesk::MixToRecording(int count) {
  // MixVoice leaves out a voice whose samples aren't there yet, so this has to come before Mix.
  SoundData::FinishReading();
  std::vector<float> heard(2 * std::size_t(count));
  Mix(heard.data(), count);
  recording->Add(heard);
}
double MixingDesk::Now() {
  std::lock_guard lock(mutex);
  return double(clock) / rate;
}

void MixingDesk::DropEnded() {  // here, for freeing memory is nothing for the thread that mixes
  std::lock_guard lock(mutex);
  std::erase_if(voices, [](auto& v) { return v.isOver; });
}

// --- voices
std::uint32_t MixingDesk::Play(const SoundData& sound, const SoundWay& way) {
  // No voice is ever found under 0, so a caller can pass it on to Stop or SetVolume without
  // effect.
  if (!sound.Open()) return 0;
  // Done before the lock is taken, so the mixing doesn't have to wait for it.
  auto samples = sound.Read(way.loop);
  std::lock_guard lock(mutex);
  MakeRoom();
  static std::uint32_t lastNumber = 0;  // never used twice, also not in another world
  Voice v;
  v.number = ++lastNumber;
  // Only a pointer: the sound has to live as long as the voice.
  v.sound = &sound;
  v.samples = std::move(samples);
  v.bus = &FindBus(way.bus);
  v.start = clock + std::llround(std::max(way.delay, 0.0) * rate);
  v.pitch = std::max(way.pitch, 0.01f);
  // The side turned away from gets quieter, the other stays at 1: a pan of 0.5 gives left 0.5 and
  // right 1.
  v.left = std::min(1.0f, 1 - way.pan);
  v.right = std::min(1.0f, 1 + way.pan);
  v.loops = way.loop;
  v.volume = Ramp(way.volume);
  voices.push_back(std::move(v));
  return lastNumber;
}

void MixingDesk::MakeRoom() {  // the oldest that would end soon anyway ends now
  if (voices.size() < mostVoices) return;
  auto isPassing = [](auto& v) { return !v.loops && !v.isEnding && !v.isOver; };
  // New voices go to the end, so the first match is the oldest. If all loop or are ending already,
  // nothing is stopped and the new one plays all the same.
  if (auto oldest = std::find_if(voices.begin(), voices.end(), isPassing); oldest != voices.end()) Silence(*oldest, 0);
}
void MixingDesk::Silence(Voice& v, float fadeSeconds) {
  v.isEnding = true;
  v.isOver = v.start > clock;  // it would only fade once it has begun
  v.presence.Go(0, fadeSeconds > 0 ? fadeSeconds : v.loops ? songEnding : ending);
  // Stopped at once means out of reach at once, though it still fades for a moment. With a fade of
  // its own it keeps its number and counts as playing until it is silent.
  if (fadeSeconds <= 0) v.number = 0;
}

MixingDesk::Voice* MixingDesk::FindVoice(std::uint32_t number) {
  if (number)
    for (auto& v : voices)
      if (v.number == number && !v.isOver) return &v;
  return nullptr;
}
bool MixingDesk::IsPlaying(std::uint32_t voice) {
  std::lock_guard lock(mutex);
  return FindVoice(voice);
}
void MixingDesk::Stop(std::uint32_t voice, float fadeSeconds) {
  std::lock_guard lock(mutex);
  if (auto* v = FindVoice(voice)) Silence(*v, fadeSeconds);
}
void MixingDesk::SetVolume(std::uint32_t voice, float volume, float fadeSeconds) {
  std::lock_guard lock(mutex);
  if (auto* v = FindVoice(voice)) v->volume.Go(volume, std::max(fadeSeconds, softly));
}
void MixingDesk::SetPitch(std::uint32_t voice, float pitch) {
  std::lock_guard lock(mutex);
  if (auto* v = FindVoice(voice)) v->pitch = std::max(pitch, 0.01f);
}
void MixingDesk::SetPaused(std::uint32_t voice, bool paused) {
  std::lock_guard lock(mutex);
  // An ending voice is left alone, for going back to 1 would undo its fade.
  if (auto* v = FindVoice(voice); v && !v->isEnding) v->presence.Go(paused ? 0 : 1, softly);
}
float MixingDesk::Position(std::uint32_t voice) {
  std::lock_guard lock(mutex);
  auto* v = FindVoice(voice);
  // The position grows through all loops, so the remainder counts: at 120000 of 96000 samples and
  // a rate of 48000 this is 0.5 seconds.
  return v ? float(std::fmod(v->position, double(v->sound->count)) / v->sound->rate) : 0;
}

// --- buses
MixingDesk::Bus& MixingDesk::FindBus(std::string_view name) {
  for (auto& bus : buses)
    if (bus->name == name) return *bus;
  Log::Error("no bus {0} in content/settings.json", name);
  return *buses[0];
}
void MixingDesk::SetBusVolume(std::string_view bus, float volume, float fadeSeconds) {
  std::lock_guard lock(mutex);
  FindBus(bus).volume.Go(volume, std::max(fadeSeconds, softly));
}
float MixingDesk::BusVolume(std::string_view bus) {
  std::lock_guard lock(mutex);
  // The volume it is heading for, so during a fade the final value is returned already.
  return FindBus(bus).volume.Target();
}
void MixingDesk::SetBusPaused(std::string_view bus, bool paused) {
  std::lock_guard lock(mutex);
  FindBus(bus).presence.Go(paused ? 0 : 1, softly);
}
void MixingDesk::Use(std::string_view name, float seconds) {
  std::lock_guard lock(mutex);
  auto isWanted = [&](auto& s) { return s.name == name; };
  auto found = std::find_if(settings.snapshots.begin(), settings.snapshots.end(), isWanted);
  if (found == settings.snapshots.end()) return Log::Error("no snapshot {0} in content/settings.json", name);
  snapshot = name;
  for (auto& bus : buses) {
    auto* volume = found->volumes.Find(bus->name);
    // Kept apart from the bus's own volume and multiplied with it in MixPart, so a change of
    // snapshot doesn't overwrite what SetBusVolume set.
    bus->inSnapshot.Go(volume ? *volume : 1, std::max(seconds, softly));
  }
}
std::string MixingDesk::Snapshot() {
  std::lock_guard lock(mutex);
  return snapshot;
}
