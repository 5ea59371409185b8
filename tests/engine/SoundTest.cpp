/*
 * Tests the mixing desk by pulling samples out of it and looking at them, without a sound device.
 * The fixture defines made-up sounds in memory, tests play them through Sound, and Hear mixes the
 * next stretch of time, which also moves the sounds on. Some tests use world.Play instead, where
 * the world moves the sound along by itself. Every call of either continues where the last one
 * ended, so the order of the calls in a test is its timeline.
 */
#include "engine/Test.h"
#include "engine/sound/MixingDesk.h"
#include "engine/world/World.h"

struct Sounds : testing::Test {
  static constexpr int rate = MixingDesk::rate;
  TestWorld world;
  Sounds() {
    SoundData::Listen();
    // Each of the three lasts one second. The low one is stored at half the rate, so the desk has
    // to stretch it to give the same 480 waves, and the steady one is heard as a constant 0.5, on
    // which any change of volume shows directly.
    SoundData::Define("test/tone", 1, rate, Wave(rate, 480));
    SoundData::Define("test/low", 1, rate / 2, Wave(rate / 2, 480));
    SoundData::Define("test/steady", 1, rate, std::vector<std::int16_t>(rate, 16384));
  }
  // Puts perSecond waves into the whole of count samples, whatever time these take. With a whole
  // number of waves the end fits the start, so a loop has no seam of its own.
  static std::vector<std::int16_t> Wave(int count, float perSecond) {
    std::vector<std::int16_t> wave(count);
    for (int i = 0; i < count; ++i)
      wave[i] = std::int16_t(16000 * std::sin(2 * 3.14159265 * perSecond * i / float(count)));
    return wave;
  }

  struct Heard {
    std::vector<float> left, right;
    // Gives the number of samples if all of them are silent.
    int Begin() const {
      auto loud = std::find_if(left.begin(), left.end(), [](float x) { return x != 0; });
      return int(loud - left.begin());
    }
    // The rise at the very start isn't counted, since nothing below zero comes before it. A tone
    // of 480 waves therefore has 479 rises within it.
    int Waves() const {  // how often it rises through zero
      int count = 0;
      for (std::size_t i = 1; i < left.size(); ++i) count += left[i - 1] < 0 && left[i] >= 0;
      return count;
    }
    float Jump() const {  // the largest between two samples
      float most = 0;
      for (std::size_t i = 1; i < left.size(); ++i) most = std::max(most, std::abs(left[i] - left[i - 1]));
      return most;
    }
  };
  Heard Hear(float seconds) {
    // Half a sample is added before cutting off, so that a product just below a whole number
    // doesn't lose a sample. Each moment takes two floats, left and right, while Mix counts
    // moments.
    std::vector<float> both(std::size_t(seconds * rate + 0.5f) * 2);
    World::Now().sound->Mix(both.data(), int(both.size() / 2));
    Heard heard;
    for (std::size_t i = 0; i < both.size(); i += 2) heard.left.push_back(both[i]), heard.right.push_back(both[i + 1]);
    return heard;
  }
};

TEST_F(Sounds, PitchRateAndLoop) {
  struct {
    const char* sound;
    float pitch;
    bool loop;
    // In two seconds the first plays once and ends. The others loop: 480 waves at pitch 1.5 for
    // two seconds are 1440, and at half the pitch 480.
    int waves;
  } cases[] = {{"test/tone", 1, false, 479},
               {"test/tone", 1.5f, true, 1440},
               {"test/low", 1, true, 960},
               {"test/low", 0.5f, true, 480}};
  for (auto [sound, pitch, loop, waves] : cases) {
    auto playing = Sound(sound).Play({.pitch = pitch, .loop = loop});
    auto heard = Hear(2);
    EXPECT_NEAR(heard.Waves(), waves, 1) << sound << pitch;
    // The steepest step of a sine grows with its pitch, and so does the limit.
    EXPECT_LT(heard.Jump(), 0.08f * pitch) << "no click where it starts again";
    EXPECT_EQ(playing.IsPlaying(), loop);
    playing.Stop();
    // A stopped sound fades out, so its rest is mixed here and doesn't get into the next case.
    Hear(0.1f);
  }
}

TEST_F(Sounds, StartsAtTheVerySample) {
  Hear(0.013f);
  // The delay counts from the 0.013 seconds already mixed, not from the start of the desk. Panning
  // to the left halves the right side and leaves the left as it was.
  Sound("test/steady").Play({.pan = -0.5f, .delay = 12345.0 / rate});
  auto heard = Hear(0.5f);
  EXPECT_EQ(heard.Begin(), 12345);
  EXPECT_FLOAT_EQ(heard.left[20000], 0.5f);
  EXPECT_FLOAT_EQ(heard.right[20000], 0.25f);
}

TEST_F(Sounds, WhatIsStoppedBeforeItBeginsIsNeverHeard) {
  auto playing = Sound("test/steady").Play({.loop = true, .delay = 0.5});
  Hear(0.1f);
  playing.Stop(0.2f);
  // The sound was due 0.5 seconds after Play, well within this second. Begin gives rate, the
  // number of samples heard, as nothing sounds at all.
  EXPECT_EQ(Hear(1).Begin(), rate);
}

TEST_F(Sounds, ChangesNeverClick) {
  auto playing = Sound("test/steady").Play({.loop = true});
  Hear(0.1f);
  // Hears the tenth of a second after a change, in which the new level has to be reached without a
  // step. The sound is constant, so any jump comes from the change itself; cutting from 0.5 to 0
  // at once would be a jump of 0.5.
  auto expectSoft = [&](const char* what, float end) {
    auto heard = Hear(0.1f);
    EXPECT_LT(heard.Jump(), 0.01f) << what;
    EXPECT_NEAR(heard.left.back(), end, 1e-4) << what;
  };
  playing.SetVolume(0.2f), expectSoft("quieter", 0.1f);
  playing.SetVolume(1), expectSoft("louder", 0.5f);
  playing.SetPaused(true), expectSoft("paused", 0);
  float position = playing.Position();
  playing.SetPaused(false), expectSoft("goes on", 0.5f);
  EXPECT_NEAR(playing.Position() - position, 0.1f, 0.01f) << "from where it stood";
  Mixer::SetPaused("Effects", true), expectSoft("bus paused", 0);
  EXPECT_TRUE(playing.IsPlaying());
  Mixer::SetPaused("Effects", false), expectSoft("bus goes on", 0.5f);
  // The levels multiply: 0.5 of the sound, times 1 of its own, times 0.5 of the bus above gives
  // 0.25.
  Mixer::SetVolume("Master", 0.5f), expectSoft("the bus above", 0.25f);
  Mixer::Use("OffMasterSnapShot"), expectSoft("snapshot", 0);
  EXPECT_EQ(Mixer::Volume("Master"), 0.5f) << "snapshots leave what the player has set";
  // The change takes 0.2 seconds and half of them are heard, so the level is half way from 0 to
  // 0.25. The rest is mixed below before the sound is stopped.
  Mixer::Use("OnMasterSnapShot", 0.2f), expectSoft("half of the way", 0.125f);
  Hear(0.1f);
  playing.Stop();
  // It counts as stopped at once, although its fading out is still to be heard.
  EXPECT_FALSE(playing.IsPlaying());
  expectSoft("stopped", 0);
}

TEST_F(Sounds, ManyStayWithinTheLimit) {
  for (int i = 0; i < 200; ++i) Sound("test/tone").Play({.loop = i % 2 == 0});
  auto heard = Hear(0.5f);
  EXPECT_LE(*std::max_element(heard.left.begin(), heard.left.end()), 1);
  // The peak must stay within 1 from the first sample on, and in the last quarter of a second,
  // with a hundred loops still going, the volume must have settled lower.
  EXPECT_LT(*std::max_element(heard.left.end() - rate / 4, heard.left.end()), 0.81f) << "quieter, not distorted";
}

TEST_F(Sounds, AJourneyCanBeRecorded) {
  TemporaryFolder temporary;
  std::filesystem::path folder = temporary.path;
  World::Now().sound->Record(folder / "heard.wav");
  world.Play(0.25f);
  Sound("test/tone").Play();
  world.Play(0.25f);
  // Both files are looked at after the world has been restarted, when the recording is over.
  world.Restart();
  std::ifstream labels(folder / "heard.txt");
  std::string label{std::istreambuf_iterator<char>(labels), {}};
  EXPECT_TRUE(label.ends_with("\ttest/tone\n")) << label;
  // Counts 4 bytes for each moment of the two quarters played; the header may add to that.
  EXPECT_GE(std::filesystem::file_size(folder / "heard.wav"), rate / 2 * 4) << "half a second";
}

TEST_F(Sounds, TakeTheirTimeWithoutADevice) {
  auto playing = Sound("test/tone").Play({.delay = 0.5});
  Sound none("test/none");
  EXPECT_FALSE(none.Play().IsPlaying());
  EXPECT_EQ(world.News(), "there is no sound content/sound/test/none.ogg\n");
  Time::SetScale(0);  // a paused game still sounds
  world.Play(1.4f);
  EXPECT_TRUE(playing.IsPlaying());
  // Of the 1.4 seconds 0.5 are the delay, so the tone stands at 0.9 and ends at 1.5, within the
  // next 0.2.
  EXPECT_NEAR(playing.Position(), 0.9f, 1e-3);
  world.Play(0.2f);
  EXPECT_FALSE(playing.IsPlaying());
  EXPECT_NEAR(Mixer::Now(), 1.6, 1e-3);
  Sound().Play().Stop();
  // News gives what was logged since it was last asked, so a Sound without a name has to stay
  // quiet in the log too.
  EXPECT_EQ(world.News(), "");
}

TEST_F(Sounds, FilesAreReadBesideTheGame) {
  for (auto* path : {"pop", "songs/lose"}) {
    auto playing = Sound(path).Play();
    SoundData::FinishReading();
    auto heard = Hear(0.1f);
    EXPECT_GT(*std::max_element(heard.left.begin(), heard.left.end()), 0.05f) << path;
    playing.Stop();
  }
}

TEST_F(Sounds, SongsGoOnAsTheyBegan) {
  Sound song("songs/map");
  song.Play({.loop = true});
  std::vector<float> heard;
  // Goes on second by second until two rounds and a bit more are heard, as further parts are read
  // while the song plays.
  for (float rest = 2 * song.Length() + 1; rest > 0; --rest) {
    SoundData::FinishReading();  // only a part of it is in memory
    auto second = Hear(1);
    heard.insert(heard.end(), second.left.begin(), second.left.end());
  }
  auto round = std::size_t(std::lround(song.Length() * rate));
  EXPECT_GT(*std::max_element(heard.begin(), heard.end()), 0.05f);
  // Compares samples of the first round with those exactly one round later. A loop that is one
  // sample too long or short would shift the second round and fail here.
  for (std::size_t i = rate; i + round < heard.size(); i += 997) ASSERT_NEAR(heard[i], heard[i + round], 1e-3) << i;
}
