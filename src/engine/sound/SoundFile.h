// Sound files and their samples. What the game asks for at once, such as the length, is read at once; samples are read
// on a thread of their own and can be heard from their first part on.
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
  double Length() const { return double(count) / rate; }                                                // seconds
  std::shared_ptr<const Samples> Read() const;  // begins it where it hasn't begun

  // From now on sounds are heard. Until then no samples are read, afterwards short sounds are before they are played.
  static void Listen();
  static void FinishReading();  // waits until all that was begun is there

  int channels = 1, rate = 48000;
  std::int64_t count = 0;  // none if there is no such file

 private:
  bool IsShort() const { return Length() < 8; }
  mutable std::shared_ptr<const Samples> kept;  // short ones stay in memory
  mutable std::weak_ptr<const Samples> shared;  // songs for as long as one plays
};
