/*
 * Finds sounds by path, opens them when their length or samples are needed, and reads samples on
 * one background thread. SoundData::Read hands out a Samples object at once and queues a job for
 * it; the reader then fills it part by part. The two sides meet in two atomics: `ready` grows as
 * the reader gets on, and `needed` tells it which places of a song may be overwritten. Short
 * sounds share one Samples object, while each reading of a song gets its own. Nothing is read
 * before SoundData::Listen.
 */
#include "engine/sound/SoundFile.h"

#include <sndfile.h>

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/Log.h"
#include "engine/data/Folders.h"

struct CloseFile {
  void operator()(SNDFILE* file) const { sf_close(file); }
};
using OpenFile = std::unique_ptr<SNDFILE, CloseFile>;
static std::filesystem::path FileOf(const std::string& path) { return ContentFolder() / "sound" / (path + ".ogg"); }
static OpenFile OpenSound(const std::string& path, SF_INFO& info) {
  return OpenFile(sf_open(FileOf(path).c_str(), SFM_READ, &info));
}

// --- samples
float Samples::Exactly(std::int64_t place, int channel, bool loops) const {
  // Even a looping sound has silence before place 0; past its end it goes on, by the remainder
  // below.
  if (place < 0 || (place >= count && !loops)) return 0;
  // A song's values are a ring: with a room of 131072, place 131072 lies where place 0 was. A
  // single channel serves any channel asked for. The division brings 16 bits into the range from
  // -1 to just below 1.
  return float(values[place % room * channels + (channels > 1 ? channel : 0)]) / 32768;
}

float Samples::At(double position, int channel, bool loops) const {
  auto place = std::int64_t(position);
  auto part = float(position - double(place));
  float here = Exactly(place, channel, loops);
  if (part == 0) return here;
  float before = Exactly(place - 1, channel, loops);
  float next = Exactly(place + 1, channel, loops), afterNext = Exactly(place + 2, channel, loops);
  // A cubic through `here` and `next`, whose slope at each is half the difference of its
  // neighbours, so that pieces join without a kink. For 0, 0, 1, 1 and part 0.5, slope is 0.5,
  // square 1.5 and cube -1, which gives 0.5.
  float slope = (next - before) / 2;
  float square = before - 2.5f * here + 2 * next - afterNext / 2;
  float cube = (afterNext - before) / 2 + 1.5f * (here - next);
  return ((cube * part + square) * part + slope) * part + here;
}

// --- the thread that reads them, part by part: a pop need not wait for a song
class SampleReader {
 public:
  static SampleReader& Now() {
    static SampleReader reader;
    return reader;
  }
  ~SampleReader() {
    {
      std::lock_guard lock(mutex);
      // Set under the lock, or the reader could check it, miss the notification and then sleep for
      // good.
      isEnding = true;
    }
    hasNews.notify_all();
    thread.join();
  }
  void Add(std::string path, std::shared_ptr<Samples> samples) {
    std::lock_guard lock(mutex);
    jobs.push_back(std::make_shared<Job>(Job{std::move(path), std::move(samples), {}}));
    hasNews.notify_all();
  }
  void Finish() {
    std::unique_lock lock(mutex);
    hasNews.notify_all();
    // Songs count as done once their room is full, even if more of the file is to come later.
    hasNews.wait(lock, [this] { return !isReading && !NextJob(); });
  }

 private:
  struct Job {
    std::string path;
    std::shared_ptr<Samples> samples;
    OpenFile file;
  };
  static constexpr std::int64_t part = 16384;

  void Work() {
    using namespace std::chrono_literals;
    std::unique_lock lock(mutex);
    while (!isEnding) {
      auto job = NextJob();
      if (!job) {  // nobody says how far a song has come: look again soon
        if (jobs.empty()) hasNews.wait(lock);
        else hasNews.wait_for(lock, 100ms);
        // A count of 1 means that only the job still holds the samples, so nobody can hear them
        // any more.
        auto gone = std::erase_if(jobs, [](auto& j) { return j->samples.use_count() == 1; });  // with their voices
        if (gone > 0) hasNews.notify_all();  // who waits for the end has none left to wait for
        continue;
      }
      isReading = true;
      // Reading goes on without the lock, so Add needn't wait for the disk. The job is held by a
      // shared pointer and stays valid when `jobs` grows meanwhile.
      lock.unlock();
      ReadPart(*job);
      lock.lock();
      isReading = false;
      // A looping song never gets there; its job goes when nobody else holds its samples.
      if (job->samples->ready == job->samples->last) std::erase(jobs, job);
      hasNews.notify_all();
    }
  }
  std::shared_ptr<Job> NextJob() const {  // the shortest
    std::shared_ptr<Job> next;
    for (auto& job : jobs) {
      auto& s = *job->samples;
      // The last piece may be smaller than a part; otherwise a job waits until a whole part has
      // room, which spares many tiny reads.
      bool isRest = s.Missing() > 0 && s.ready + s.Missing() == s.last;
      if ((isRest || s.Missing() >= part) && (!next || s.Missing() < next->samples->Missing())) next = job;
    }
    return next;
  }
  static void ReadPart(Job& job) {
    auto& s = *job.samples;
    if (!job.file) {
      SF_INFO info{};
      job.file = OpenSound(job.path, info);
      s.values.resize(s.room * s.channels);
    }
    auto place = s.ready.load(), inFile = place % s.count, inRoom = place % s.room;
    // A loop has come round: the file has to start again, while the place goes on growing.
    if (job.file && place > 0 && inFile == 0) sf_seek(job.file.get(), 0, SEEK_SET);
    // One read crosses neither the end of the file nor that of the ring. With 400000 samples and a
    // room of 131072, place 393216 gets only 6784; the next read begins at the file's start, at
    // 6784 in the ring.
    auto wanted = std::min({part, s.Missing(), s.count - inFile, s.room - inRoom});
    auto* to = &s.values[inRoom * s.channels];
    auto got = job.file ? std::max<sf_count_t>(0, sf_readf_short(job.file.get(), to, wanted)) : 0;
    std::fill(to + got * s.channels, to + wanted * s.channels, std::int16_t(0));  // what can't be read is silent
    // Only after the values are written, since this is what tells listeners that they may use
    // them. It moves on after a failed read too, so nobody waits forever.
    s.ready = place + wanted;
  }

  std::mutex mutex;
  std::condition_variable hasNews;
  std::vector<std::shared_ptr<Job>> jobs;
  bool isEnding = false, isReading = false;
  // Declared last, because Work starts at once and uses the members above.
  std::thread thread{[this] { Work(); }};
};

// --- files
static bool isHeard = false;
static std::vector<const SoundData*> toPrepare;
static std::map<std::string, std::unique_ptr<SoundData>, std::less<>>& AllSounds() {
  static std::map<std::string, std::unique_ptr<SoundData>, std::less<>> all;
  return all;
}

const SoundData* SoundData::Find(std::string_view path) {
  auto& all = AllSounds();
  if (auto known = all.find(path); known != all.end()) return known->second.get();
  auto& sound = all[std::string(path)] = std::make_unique<SoundData>();
  sound->path = path;
  // A missing sound keeps its entry as well, so the error is logged only the first time.
  sound->isMissing = !std::filesystem::exists(FileOf(sound->path));
  if (sound->isMissing) Log::Error("there is no sound content/sound/{0}.ogg", path);
  else toPrepare.push_back(sound.get());
  return sound.get();
}

bool SoundData::Open() const {
  if (!isOpened && !isMissing) {
    SF_INFO info{};
    if (OpenSound(path, info)) {
      channels = info.channels;
      rate = info.samplerate;
      count = info.frames;
    } else {
      Log::Error("content/sound/{0}.ogg can't be read", path);
    }
  }
  // Set after a failure too: the file isn't tried again, and `count` stays 0.
  isOpened = true;
  return count > 0;
}

void SoundData::Define(std::string_view path, int channels, int rate, std::vector<std::int16_t> values) {
  auto& sound = AllSounds()[std::string(path)] = std::make_unique<SoundData>();
  sound->path = path;
  sound->channels = channels;
  sound->rate = rate;
  sound->count = std::int64_t(values.size()) / channels;
  sound->isOpened = true;
  sound->kept = std::make_shared<Samples>(channels, std::move(values));
}

std::shared_ptr<const Samples> SoundData::Read(bool loops) const {
  if (!isHeard || !Open()) return nullptr;
  if (kept) return kept;
  // Whether a short sound loops doesn't matter here: all of it is there, and Samples wraps round
  // by itself.
  auto samples = IsShort() ? std::make_shared<Samples>(channels, count) : Samples::OfSong(channels, count, loops);
  if (IsShort()) kept = samples;
  SampleReader::Now().Add(path, samples);
  return samples;
}

void SoundData::Listen() { isHeard = true; }
void SoundData::PrepareOne() {
  if (!isHeard || toPrepare.empty()) return;
  auto* sound = toPrepare.back();
  toPrepare.pop_back();
  // Preparing a song would be in vain, as its samples aren't kept for the next Read.
  if (sound->IsShort()) sound->Read();
}
void SoundData::FinishReading() { SampleReader::Now().Finish(); }
