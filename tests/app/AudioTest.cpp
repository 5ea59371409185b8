/*
 * Tests the sound of the game: songs and single shots of AudioManager, the mixer's volumes and
 * snapshots, the managers that sequence music, and vibration. Most tests start a sound, let the
 * world's time run and ask the source whether it plays and at what volume or pitch. Where the
 * choice of the clip matters, Record writes down what is heard and Heard returns the names
 * afterwards. Time moves only through the world, so fades, pauses and delays are reached by
 * playing it for slightly longer than they last.
 */
#include <fstream>

#include "app/audio/AudioManager.h"
#include "app/audio/BusAudioManager.h"
#include "app/audio/MusicManager.h"
#include "app/audio/SongManager.h"
#include "app/audio/VibrationBehaviour.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Scenes.h"
#include "engine/Storage.h"
#include "engine/Test.h"
#include "engine/sound/MixingDesk.h"
#include "engine/world/World.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"

struct Audio : testing::Test {
  // Declared before the world and thus destroyed after it, so that a recording still has its
  // folder when the world ends.
  TemporaryFolder folder;
  TestWorld world;
  // Needs the world above, as members are initialized in the order of their declaration. After a
  // restart, go through AudioManager::Instance again.
  AudioManager& audio = *AudioManager::Instance;

  // The scene is defined as an empty one under the wanted name, so what is heard follows from the
  // name and the stored state, not from its contents.
  void Enter(const char* scene) {
    world.Define(Format("scenes/{0}", scene), "{}");
    Scenes::Load(scene).Forget();
    world.Frames(3);
  }
  void Record() { World::Now().sound->Record(folder.path + "/heard.wav"); }
  // Restarts the world before it reads the labels, so state held by the old world must be read
  // before this call.
  std::vector<std::string> Heard(std::string_view folderOfSounds) {  // since then, in order; the world is a new one
    world.Play(0.1f);
    world.Restart();
    std::ifstream labels(folder.path + "/heard.txt");
    std::vector<std::string> heard;
    // The name follows the last tab. In a line without one, npos + 1 wraps to 0 and the whole line
    // is taken. An empty prefix lets each name through.
    for (std::string line; std::getline(labels, line);)
      if (auto name = line.substr(line.rfind('\t') + 1); name.starts_with(folderOfSounds)) heard.push_back(name);
    return heard;
  }
  float Volume(SoundName name) { return audio.GetSourceFor(name)->Volume; }
  float Pitch(SoundName name) { return audio.GetSourceFor(name)->Pitch; }
};

// The rows of the table must follow the order of the enum, whose first value has no row: row 0
// belongs to names[1].
template <class Names> static void ExpectRows(const std::vector<SoundsWithID>& rows) {
  auto& names = AllOf<Names>();
  // Asserted, not just expected, because the loop below would otherwise read past the end of the
  // names. It leaves this helper alone, so the other tables are still compared.
  ASSERT_EQ(rows.size(), names.size() - 1);
  for (std::size_t i = 0; i < rows.size(); ++i) EXPECT_EQ(rows[i].AudioName, names[i + 1].name);
}
TEST_F(Audio, EveryNameHasItsRow) {
  static const Table<SoundTables> tables{"app/audio/sounds.json"};
  ExpectRows<MenuAudioNames>(tables->MenuSounds);
  ExpectRows<MapAudioNames>(tables->MapSounds);
  ExpectRows<GameAudioNames>(tables->GameSounds);
  ExpectRows<AnimalAudioNames>(tables->AnimalSounds);
  ExpectRows<MiniGamesAudioNames>(tables->MiniGameSounds);
}

TEST_F(Audio, SongsFadeInAndOut) {
  audio.PlaySound(GameAudioNames::GameSong, {.loop = true});
  EXPECT_NEAR(Volume(GameAudioNames::GameSong), 0.9f, 0.001f);
  // A song that starts over another begins at volume 0, while the first one had its volume at
  // once.
  audio.PlaySound(MapAudioNames::MapSong, {.loop = true, .volume = 0.3f});
  EXPECT_EQ(Volume(MapAudioNames::MapSong), 0);

  audio.StopSound(GameAudioNames::GameSong);  // no longer the latest song
  EXPECT_TRUE(audio.IsPlaying(GameAudioNames::GameSong));
  world.Play(0.1f);
  EXPECT_FALSE(audio.IsPlaying(GameAudioNames::GameSong));
  // The latest song stops at once, unlike the earlier one, which took a moment to end.
  audio.StopSound(MapAudioNames::MapSong);
  EXPECT_FALSE(audio.IsPlaying(MapAudioNames::MapSong));
}

TEST_F(Audio, OneSongStopsAllTables) {
  // The first three come from the animal, menu and game tables, so stopOthers has to reach beyond
  // the table of the new song.
  audio.PlaySound(AnimalAudioNames::CowSound);
  audio.PlaySound(MenuAudioNames::SpendCoin);
  audio.PlaySound(GameAudioNames::GameBackgroundSong, {.loop = true});
  audio.PlaySound(GameAudioNames::GameSong, {.loop = true, .stopOthers = true});
  EXPECT_TRUE(audio.IsPlaying(GameAudioNames::GameSong));
  for (SoundName other : {SoundName(AnimalAudioNames::CowSound), SoundName(MenuAudioNames::SpendCoin),
                          SoundName(GameAudioNames::GameBackgroundSong)})
    EXPECT_FALSE(audio.IsPlaying(other));
}

TEST_F(Audio, SingleShotsKeepTheirDistance) {
  world.Frames(10);
  EXPECT_FALSE(audio.PlaySoundOneShot(GameAudioNames::Blank));
  EXPECT_TRUE(audio.PlaySoundOneShot(GameAudioNames::DiscoDiscoExplodeSound, {.pitch = 1.5f, .volume = 0.5f}));
  EXPECT_TRUE(audio.PlaySoundOneShot(GameAudioNames::DiscoDiscoExplodeSound)) << "the first over another";
  // Each refused request renews the wait; only the 0.2 seconds without asking make the sound
  // possible again.
  for (int i = 0; i < 10; ++i) {
    world.Frames(1);
    EXPECT_FALSE(audio.PlaySoundOneShot(GameAudioNames::DiscoDiscoExplodeSound)) << "asking too often makes it wait";
  }
  world.Play(0.2f);
  EXPECT_TRUE(audio.PlaySoundOneShot(GameAudioNames::DiscoDiscoExplodeSound));

  audio.PlaySoundOneShot(MapAudioNames::ButtonClick, {.volume = 0.2f});
  // The volume of a single shot isn't written to the shared source, which stays at 1.
  EXPECT_EQ(Volume(MapAudioNames::ButtonClick), 1);
}

TEST_F(Audio, GoalsRiseInPitchUntilItIsQuiet) {
  Enter("Level1");
  world.Play(1.1f);
  // Each goal adds 0.0666: the one with i = 15 sounds at 1.999, and i = 16 would give 2.0656 but
  // is held at 2. So 18 rounds go past the limit.
  for (int i = 0; i < 18; ++i) {
    audio.PlaySoundOneShot(GameAudioNames::TopBarTargetInOut);
    EXPECT_NEAR(Pitch(GameAudioNames::TopBarTargetInOut), std::min(1 + 0.0666f * float(i), 2.0f), 0.001f) << i;
    audio.GetSourceFor(GameAudioNames::TopBarTargetInOut)->Stop();
  }
  // More than a second of quiet brings the pitch back to 1.
  world.Play(1.1f);
  audio.PlaySoundOneShot(GameAudioNames::TopBarTargetInOut);
  EXPECT_EQ(Pitch(GameAudioNames::TopBarTargetInOut), 1);
}

TEST_F(Audio, APopThatWouldSoundAsTheLastSoundsAtItsOwnPitch) {
  // Empty at first, so the first pop can't count as a repeat and has to be shifted in pitch.
  std::string last;
  int repeats = 0;
  for (int i = 0; i < 300; ++i) {
    audio.SoundRandomPitch();
    auto step = world.Read("AudioManager.controlNumberForPitch");
    EXPECT_EQ(Pitch(GameAudioNames::BallPop1) == 1, step == last);
    repeats += step == last;
    last = step;
    audio.GetSourceFor(GameAudioNames::BallPop1)->Stop();
  }
  // Without a single repeat the loop would have tested just one side of the rule.
  EXPECT_GT(repeats, 0);
}

TEST_F(Audio, PopsTakeTurns) {
  Record();
  for (int i = 0; i < 8; ++i) {
    audio.SoundRandomPitch();
    world.Play(0.3f);
  }
  auto heard = Heard("");
  // Eight pops in a row must give eight different clips.
  EXPECT_EQ(std::set(heard.begin(), heard.end()).size(), 8);
}

TEST_F(Audio, EachLevelHasAnotherSong) {
  Record();
  for (auto* level : {"Level1", "Level2", "Level3", "Level4"}) {
    Enter(level);
    world.Play(0.1f);
  }
  // Asks for the song again without a change of level, which makes the fifth entry.
  audio.GameSound();  // after the loss was taken back
  auto songs = Heard("songs/");
  ASSERT_EQ(songs.size(), 5);
  EXPECT_EQ(songs[4], songs[3]) << "of the same level";
  EXPECT_EQ(std::set(songs.begin(), songs.end()).size(), 4);

  // Level 2 entered right after a restart must get the song it had as the second level above, so
  // the choice can't depend on how many songs were played since the start.
  StaticPlayerPref::SetLastOpenedLevel(1);
  world.Restart();
  Record();
  Enter("Level2");
  EXPECT_EQ(Heard("songs/"), std::vector{songs[1]}) << "not the first one after each start";
}

TEST_F(Audio, AWinEndsInACalmSongUntilThePlayerLeaves) {
  audio.PlaySound(GameAudioNames::GameWin);
  // A whole minute, to show that it goes on until another song stops it.
  world.Play(60);
  EXPECT_TRUE(audio.IsPlaying(GameAudioNames::GameWin));
  audio.PlaySound(MapAudioNames::MapSong, {.loop = true, .stopOthers = true});
  EXPECT_FALSE(audio.IsPlaying(GameAudioNames::GameWin));
}

TEST_F(Audio, MutingKeepsTheVolumes) {
  BusAudioManager::Instance->OnPlayerMusicVolumeChange(0.6f);
  // Taken from the mixer and not from the 0.6 set above, because the mixer's number may differ
  // from the player's.
  float volume = Mixer::Volume("Music");
  struct {
    int music, sound;
    const char* snapshot;
  } cases[] = {
      {0, 1, "OffMusicSnapShot"}, {0, 0, "OffMasterSnapShot"}, {1, 0, "OffSoundSnapShot"}, {1, 1, "OnMasterSnapShot"}};
  // Muting works through the snapshot alone. The two switches give four snapshots, and the volume
  // of the music has to be the same in each of them.
  for (auto [music, sound, snapshot] : cases) {
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::inGameSoundStatus, sound);
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::musicStatus, music);
    EXPECT_EQ(Mixer::Snapshot(), snapshot);
    EXPECT_EQ(Mixer::Volume("Music"), volume);
  }
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::musicStatus, 0);
  world.Restart();
  // No animal sounds here; the call merely makes the new manager do something, after which the
  // stored volume and the muting must be in force.
  AudioManager::Instance->StopMapAnimalSound2();
  EXPECT_EQ(Mixer::Volume("Music"), volume) << "from the first sound on";
  EXPECT_EQ(Mixer::Snapshot(), "OffMusicSnapShot");
}

TEST_F(Audio, EachPlaceHasItsMusic) {
  Enter("MainMenu");
  EXPECT_TRUE(audio.IsPlaying(MapAudioNames::BackgroundSong));

  StaticPlayerPref::SetLastOpenedLevel(100);
  audio.MapSound();
  EXPECT_FALSE(audio.IsPlaying(MapAudioNames::MapSong_100Level)) << "the main menu still sounds";
  // The song of the map waits while the menu still sounds and has begun after 2.1 seconds.
  world.Play(2.1f);
  EXPECT_TRUE(audio.IsPlaying(MapAudioNames::MapSong_100Level));

  Enter("Level5");
  EXPECT_FALSE(audio.IsPlaying(MapAudioNames::MapSong_100Level));
  EXPECT_TRUE(audio.IsPlaying(GameAudioNames::GameSong));

  Entity water;
  // One listener that answers true is enough for the level to get the water song in place of the
  // usual one.
  AudioManager::LevelHasWater.Add(&water, [] { return true; });
  Enter("Level6");
  EXPECT_TRUE(audio.IsPlaying(GameAudioNames::GameSong_WaterLevel));
  EXPECT_FALSE(audio.IsPlaying(GameAudioNames::GameSong));
}
TEST_F(Audio, AMapThatIsLeftAtOnceStaysSilent) {
  Enter("MainMenu");
  audio.MapSound();
  // Entering takes three frames, so the level comes before the delayed song of the map is due. The
  // 3 seconds outlast that delay, and the late song must not replace the level's.
  Enter("Level1");
  world.Play(3);
  EXPECT_TRUE(audio.IsPlaying(GameAudioNames::GameSong));
}

TEST_F(Audio, AnimalsEndWhenTheyAreStopped) {
  // Samples every tenth of a second and counts each animal that sounds then, so one long call
  // counts several times. Only zero or more than zero matters.
  auto count = [&](float seconds) {
    int heard = 0;
    for (int i = 0; i < int(seconds * 10); ++i) {
      world.Play(0.1f);
      for (auto& animal : AllOf<AnimalAudioNames>())
        if (audio.IsPlaying(AnimalAudioNames(animal.value))) ++heard;
    }
    return heard;
  };
  audio.MapAnimalSound2(1, 3);
  EXPECT_GT(count(20), 0);
  audio.StopMapAnimalSound2();
  EXPECT_EQ(count(10), 0);
}

// --- events, playlists
TEST_F(Audio, APlayersVolumeIsAPartOfTheMix) {
  auto& buses = *BusAudioManager::Instance;
  buses.OnPlayerMusicVolumeChange(0.5f);
  buses.OnPlayerMasterVolumeChange(0.5f);
  buses.OnPlayerSfxVolumeChange(0);
  // The music's full level in the mix is 0.8, so half of it gives 0.4. The master volume isn't
  // multiplied into this number.
  EXPECT_FLOAT_EQ(Mixer::Volume("Music"), 0.4f);
  EXPECT_FLOAT_EQ(Mixer::Volume("Master"), 0.5f);
  EXPECT_EQ(Mixer::Volume("Effects"), 0);
}

TEST_F(Audio, MusicFollowsScenesTemposAndChance) {
  auto music = world.Load<MusicManager>(R"({ "MusicManager": {
    "eventPath": "Music/Menu", "playEvent": "OnMap", "stopEvent": "OnLevel",
    "stateSwitchTimer": 1, "stateSwitchStart": "OnMap", "stateSwitchStop": "OnLevel",
    "startTempo": "OnMap", "stopTempo": "OnLevel", "pickMode": "Serial", "repeatMode": "AllOver",
    "tempos": [{ "value": 90, "activeTime": 2 }, { "value": 120, "activeTime": 3 }] } })");
  world.Frames(1);
  EXPECT_EQ(world.Read("MusicManager.isEventStarted"), "false");

  // One scene event starts the music, the tempos and the timer of the state switch, as all three
  // name OnMap.
  SceneManagement::SceneFocused.Raise(SceneType::Map);
  EXPECT_EQ(world.Read("MusicManager.isEventStarted"), "true");
  EXPECT_EQ(world.Read("MusicManager.tempo"), "90");
  EXPECT_EQ(world.Read("MusicManager.stateSwitch"), "1");
  world.Play(1.1f);
  EXPECT_EQ(world.Read("MusicManager.stateSwitch"), "2");
  // 2.1 seconds since the start are past the 2 of the first tempo, so the second one holds.
  world.Play(1);
  EXPECT_EQ(world.Read("MusicManager.tempo"), "120");

  StaticPlayerPref::SetCurrentLevel(7);
  music->OnChainBreak();
  EXPECT_EQ(world.Read("MusicManager.chain"), "1");
  SceneManagement::SceneFocused.Raise(SceneType::Level);
  EXPECT_EQ(world.Read("MusicManager.chain"), "0");
  EXPECT_EQ(world.Read("MusicManager.sceneIndex"), "7");
  EXPECT_EQ(world.Read("MusicManager.isEventStarted"), "false");
  // Had the tempos gone on, their cycle of 2 + 3 seconds would be back at 120 now: 12.1 seconds in
  // all leave 2.1 after two rounds.
  world.Play(10);
  EXPECT_EQ(world.Read("MusicManager.tempo"), "90") << "one more, then no other";
}

TEST_F(Audio, SongsFollowEachOther) {
  Enter("Level1");
  auto songs = world.Load<SongManager>(R"({ "SongManager": { "SongList": [
    { "Sources": [{ "Clip": "pop" }], "RepeatTime": 3 }, { "Sources": [{ "Clip": "coin" }] },
    { "Sources": [{ "Clip": "cow" }] }, { "Sources": [{ "Clip": "goat" }] }] } })");
  world.Frames(1);
  std::string order;
  for (auto& song : songs->SongList) order += song.Sources[0].Clip.ToText() + " ";
  // RepeatTime 3 makes three entries of the first song, so four songs become six. The others come
  // in another order than they were listed.
  EXPECT_EQ(order, "pop pop pop goat coin cow ");

  EXPECT_FALSE(songs->SongList[0].Sources[0].IsPlaying());
  world.Play(2.1f);
  EXPECT_TRUE(songs->SongList[0].Sources[0].IsPlaying());
  // Three lengths of the pop use up its three entries, so the one at index 3 has its turn.
  world.Play(3 * Sound("pop").Length());
  EXPECT_TRUE(songs->SongList[3].Sources[0].IsPlaying());
}

// --- haptics
TEST_F(Audio, TheSwitchDecidesWhetherItVibrates) {
  auto& haptics = *VibrationBehaviour::Instance;
  // Reads what the device was last told; a vibration that is held back leaves the earlier pair in
  // place.
  auto last = [&] {
    return world.Read("LocalVibration.LastDuration") + " " + world.Read("LocalVibration.LastStrength");
  };
  haptics.Vibrate(Vibration{30, 0.5f});
  // Strength runs to 255, so 0.5 gives 127.5, rounded to 128. Without a strength it is the full
  // 255.
  EXPECT_EQ(last(), "30 128");
  haptics.Vibrate(50);
  EXPECT_EQ(last(), "50 255");
  haptics.Vibrate(0);
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::vibrationStatus, 0);
  haptics.Vibrate(70);
  EXPECT_EQ(last(), "50 255");
  // Any other number than 0 tried here turns it on, and a strength of 0 vibrates at full strength,
  // as if none were given.
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::vibrationStatus, 5);
  haptics.Vibrate(80, 0.0f);
  EXPECT_EQ(last(), "80 255");
}
