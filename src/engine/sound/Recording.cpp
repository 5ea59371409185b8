/*
 * Writes stereo sound into a 16-bit WAV file and labels into a text file of the same name, both
 * opened by the constructor.
 */
#include "engine/sound/Recording.h"

#include <sndfile.hh>

#include "engine/Log.h"
#include "engine/sound/MixingDesk.h"

struct Recording::Wave {
  SndfileHandle file;
};

Recording::Recording(const std::filesystem::path& file) {
  std::filesystem::create_directories(file.parent_path());
  int kind = SF_FORMAT_WAV | SF_FORMAT_PCM_16;
  wave = std::make_unique<Wave>(Wave{SndfileHandle(file.c_str(), SFM_WRITE, kind, 2, MixingDesk::rate)});
  labels.open(std::filesystem::path(file).replace_extension(".txt"));
}
Recording::~Recording() = default;

// The size counts single values, not pairs of left and right: 512 pairs are 1024.
void Recording::Add(const std::vector<float>& heard) { wave->file.write(heard.data(), sf_count_t(heard.size())); }
// The time stands twice, as begin and as end, so the label marks a point.
void Recording::Note(std::string_view sound, double begin) { labels << Format("{0}\t{0}\t{1}\n", begin, sound); }
