// Sound files and their samples. A file is opened when somebody wants to know its length or to hear it; samples are
// read on a thread of their own and can be heard from their first part on.
#pragma once
#include <atomic>
#include <memory>
#include <vector>

#include "engine/data/AssetData.h"

class Samples {
 public:
  Samples(int channels, std::int64_t count) : channels(channels), count(count) {}
  Samples(int channels, std::vector<std::int16_t> all)
      : channels(channels), count(std::int64_t(all.size()) / channels), values(std::move(all)), ready(count) {}
  // Between two samples the curve through them and their neighbours; silence before the first and after the last.
  float At(double position, int channel, bool loops) const;
  bool HasUntil(double position) const { return ready >= std::min(count, std::int64_t(position) + 3); }

 private:
  friend class SampleReader;
  float Exactly(std::int64_t place, int channel, bool loops) const;
  const int channels;
  const std::int64_t count;  // for each channel
  std::vector<std::int16_t> values;
  std::atomic<std::int64_t> ready = 0;  // so many can be used
};

class SoundData : public AssetData {
 public:
  static const SoundData* Find(std::string_view path);
  static void Define(std::string_view path, int channels, int rate, std::vector<std::int16_t> values);  // for tests
  bool Open() const;  // from then on the members below are known. False if there is nothing to hear
  double Length() const { return Open() ? double(count) / rate : 0; }  // seconds
  std::shared_ptr<const Samples> Read() const;                         // begins it where it hasn't begun

  static void Listen();         // from now on sounds are heard; until then no samples are read
  static void PrepareOne();     // reads a short sound that is still to be played: one a frame, and none has to wait
  static void FinishReading();  // waits until all that was begun is there

  mutable int channels = 1, rate = 48000;
  mutable std::int64_t count = 0;

 private:
  bool IsShort() const { return Length() < 8; }
  mutable bool isOpened = false;
  mutable std::shared_ptr<const Samples> kept;  // short ones stay in memory
  mutable std::weak_ptr<const Samples> shared;  // songs for as long as one plays
};
