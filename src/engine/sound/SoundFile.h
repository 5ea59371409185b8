// Sound files and their samples. A file is opened when somebody wants to know its length or to hear it; samples are
// read on a thread of their own and can be heard from their first part on.
#pragma once
#include <algorithm>
#include <atomic>
#include <limits>
#include <memory>
#include <vector>

#include "engine/data/AssetData.h"

// All samples of a short sound. Of a song that plays only the next few seconds are there, and they follow its voice.
class Samples {
 public:
  static constexpr std::int64_t songRoom = 1 << 17;

  Samples(int channels, std::vector<std::int16_t> all) : Samples(channels, std::int64_t(all.size()) / channels) {
    values = std::move(all);
    ready = count;
  }
  Samples(int channels, std::int64_t count) : channels(channels), count(count), room(count), last(count) {}
  static std::shared_ptr<Samples> OfSong(int channels, std::int64_t count, bool loops) {
    return std::shared_ptr<Samples>(new Samples(channels, count, std::min(songRoom, count), loops));
  }

  // Positions go on growing while a sound loops. Between two samples the curve through them and their neighbours;
  // silence before the first and after the last.
  float At(double position, int channel, bool loops) const;
  bool HasUntil(double position) const { return ready >= std::min(last, std::int64_t(position) + 3); }
  void Forget(double position) const {
    needed = std::max<std::int64_t>(0, std::int64_t(position) - 1);
  }  // those before

 private:
  friend class SampleReader;
  Samples(int channels, std::int64_t count, std::int64_t room, bool loops)
      : channels(channels),
        count(count),
        room(room),
        last(loops ? std::numeric_limits<std::int64_t>::max() : count),
        isSong(true) {}
  float Exactly(std::int64_t place, int channel, bool loops) const;
  std::int64_t Missing() const { return std::min(last, (isSong ? needed.load() : 0) + room) - ready; }

  const int channels;
  const std::int64_t count;  // for each channel
  const std::int64_t room;   // for so many of them
  const std::int64_t last;   // where reading ends
  const bool isSong = false;
  std::vector<std::int16_t> values;
  std::atomic<std::int64_t> ready = 0;  // so many have been read
  mutable std::atomic<std::int64_t> needed = 0;
};

class SoundData : public AssetData {
 public:
  static const SoundData* Find(std::string_view path);
  static void Define(std::string_view path, int channels, int rate, std::vector<std::int16_t> values);  // for tests
  bool Open() const;  // from then on the members below are known. False if there is nothing to hear
  double Length() const { return Open() ? double(count) / rate : 0; }  // seconds
  std::shared_ptr<const Samples> Read(bool loops = false) const;       // for a voice, which may loop

  static void Listen();         // from now on sounds are heard; until then no samples are read
  static void PrepareOne();     // reads a short sound that is still to be played: one a frame, and none has to wait
  static void FinishReading();  // waits until all that was begun is there

  mutable int channels = 1, rate = 48000;
  mutable std::int64_t count = 0;

 private:
  bool IsShort() const { return Length() < 8; }
  mutable bool isOpened = false;
  mutable std::shared_ptr<const Samples> kept;  // short ones stay in memory
};
