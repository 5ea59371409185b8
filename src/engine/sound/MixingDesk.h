// Where all sounds come together: voices that play, the buses they run through, and snapshots of all volumes. It knows
// no device: whoever wants to hear it calls Mix.
#pragma once
#include <mutex>

#include "engine/OrderedMap.h"
#include "engine/Sound.h"
#include "engine/sound/Recording.h"
#include "engine/sound/SoundFile.h"

struct BusSettings {
  std::string name, parent;
  float volume = 1;
};
struct SnapshotSettings {
  std::string name;
  OrderedMap<std::string, float> volumes;  // of buses; those not named have 1
};
struct SoundSettings {             // in content/settings.json
  std::vector<BusSettings> buses;  // a parent before its children
  std::vector<SnapshotSettings> snapshots;
};

class MixingDesk {
 public:
  static constexpr int rate = 48000;

  explicit MixingDesk(SoundSettings settings);
  ~MixingDesk();

  // The next part of what is heard: left and right in turn, from -1 to 1. From any thread.
  void Mix(float* out, int count);
  // Time of the game has passed. Only where there is no device does this make the clock go on.
  void Pass(float seconds);
  void Record(const std::filesystem::path& file);  // from now on; only where there is no device
  double Now();

  std::uint32_t Play(const SoundData& sound, const SoundWay& way);
  bool IsPlaying(std::uint32_t voice);
  void Stop(std::uint32_t voice, float fadeSeconds);
  void SetVolume(std::uint32_t voice, float volume, float fadeSeconds);
  void SetPitch(std::uint32_t voice, float pitch);
  void SetPaused(std::uint32_t voice, bool paused);
  float Position(std::uint32_t voice);

  void SetBusVolume(std::string_view bus, float volume, float fadeSeconds);
  float BusVolume(std::string_view bus);
  void SetBusPaused(std::string_view bus, bool paused);
  void Use(std::string_view snapshot, float seconds);
  std::string Snapshot();

 private:
  class Ramp {  // a volume on its way to another
   public:
    explicit Ramp(float volume = 1) : now(volume), target(volume) {}
    void Go(float to, float seconds);
    void Advance(int count);
    float Now() const { return now; }
    float Target() const { return target; }
    bool IsSilent() const { return now == 0 && target == 0; }

   private:
    float now, target;
    int left = 0;
  };
  struct Step {  // a volume at the beginning and the end of the part that is mixed now
    float from = 1, to = 1;
    friend Step operator*(Step a, Step b) { return {a.from * b.from, a.to * b.to}; }
  };
  struct Bus {
    std::string name;
    Bus* parent = nullptr;
    Ramp volume, inSnapshot, presence;  // presence: 0 while it is paused
    Step step;
    bool isStill = false;
  };
  struct Voice {
    std::uint32_t number = 0;  // 0: nobody can reach it any more
    const SoundData* sound = nullptr;
    std::shared_ptr<const Samples> samples;
    Bus* bus = nullptr;
    std::int64_t start = 0;  // on the clock
    double position = 0;     // in samples; goes on growing while it loops
    float pitch = 1, left = 1, right = 1;
    bool loops = false, isEnding = false, isOver = false;
    Ramp volume, presence;
  };
  void MixPart(float* out, int count);
  void MixVoice(Voice& voice, float* out, int count);
  void Limit(float* out, int count);
  static Step Advance(Ramp& ramp, int count);
  void MixToRecording(int count);
  void MakeRoom();
  void Silence(Voice& voice, float fadeSeconds);
  void DropEnded();
  Bus& FindBus(std::string_view name);
  Voice* FindVoice(std::uint32_t number);

  std::mutex mutex;
  const SoundSettings settings;
  std::vector<std::unique_ptr<Bus>> buses;
  std::string snapshot;
  std::vector<Voice> voices;
  std::int64_t clock = 0;  // in samples
  double owed = 0;
  float limit = 1;  // how much of the volume is left while it is too loud
  std::unique_ptr<Recording> recording;
  std::int64_t recordedFrom = 0;
};
