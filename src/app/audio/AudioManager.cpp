/*
 * Finds the row of a sound by its name and plays its source, as a lasting sound through PlaySound
 * or as a shot over others through PlaySoundOneShot. A loaded level or main menu changes the music
 * through ChangeSoundGroupsOnTransition, while that of the map begins with MapSound. EnterMap,
 * PlayAnimals and the pitch watch keep the number they began with and compare it with visits,
 * herds or watches after a wait. Raising the counter is thus what ends them.
 */
#include "app/audio/AudioManager.h"

#include "app/audio/BusAudioManager.h"
#include "engine/Content.h"
#include "engine/Scenes.h"
#include "engine/Storage.h"
#include "engine/Time.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"

DESCRIBE(SoundsWithID, AudioName, Source, SoundOnTimeOffset)
DESCRIBE(SoundTables, MenuSounds, MapSounds, GameSounds, AnimalSounds, MiniGameSounds)
DESCRIBE(AudioManager, snapShot, controlNumberForPitch, TopBarInOutPitchCounter, TopBarInOutPitchResetTime,
         LoadingScreenNotificationSoundWaitTime, SetSoundAndMusicSnapShot, SoundRandomPitch, FragileBallExpSound,
         LoadingScreenNotificationSound, MapSound, GameSound, MapAnimalSound2, StopMapAnimalSound2)

static const Table<SoundTables> soundTables{"app/audio/sounds.json"};
static const Stored<int> mainMenuToMap{"MainMenuToMap"};  // the player has just left the main menu

const Connection AudioManager::sceneLoaded =
    Scenes::Loaded.Always([](Ref<Object> scene) { Instance->ChangeSoundGroupsOnTransition(scene->Name); });
const Connection AudioManager::soundSwitched = PlayerPrefsActions::SwitchSound.Always(
    [](bool isMusicOn, bool isSoundOn) { Instance->SetSoundAndMusicSnapShot(isMusicOn, isSoundOn); });

AudioManager::AudioManager() : tables(*soundTables) {
  BusAudioManager::Instance->ApplyVolumes();            // from the first sound on
  levelSong = StaticPlayerPref::LastOpenedLevel() - 1;  // not the same after each start
  SetSoundAndMusicSnapShot(StaticPlayerPref::IsMusicOn(),
                           PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::inGameSoundStatus, 1) == 1);
}

// --- single sounds
std::array<std::vector<SoundsWithID>*, 5> AudioManager::AllRows() {  // in the order of AudioType
  return {&tables.MenuSounds, &tables.MapSounds, &tables.GameSounds, &tables.AnimalSounds, &tables.MiniGameSounds};
}
SoundsWithID* AudioManager::Find(SoundName name) {
  // Numbers count from 1, so number 3 is row 2, and at throws if the table has no such row. Blank
  // gives null, which plays nothing.
  return name.IsBlank() ? nullptr : &AllRows()[int(name.table)]->at(name.number - 1);
}
SoundSource* AudioManager::GetSourceFor(SoundName name) {
  auto* row = Find(name);
  return row ? &row->Source : nullptr;
}
bool AudioManager::IsPlaying(SoundName name) {
  auto* source = GetSourceFor(name);
  return source && source->IsPlaying();
}

static bool IsSong(const SoundSource& source) {
  return source.Bus == "Song" || source.Bus == "GameWinSong" || source.Bus == "GameFailed";
}
static bool FadesIn(AudioType table, const SoundSource& source) {
  return table != AudioType::Animal && table != AudioType::Minigame && IsSong(source);
}
static bool FadesOut(AudioType table, const SoundSource& source) {
  return table != AudioType::Animal && (IsSong(source) || source.Bus == "PressSound");
}

// Fades go by steps of a tenth, from 0.4 on, each taking a hundredth of a second.
struct Fade {
  // A volume of 0.65 takes the steps 0.4, 0.5 and 0.6, so loudest is 0.6 and the fade lasts 0.03
  // s. Under 0.4 there is no step and both stay 0.
  explicit Fade(float volume) {
    for (float step = 0.4f; step <= volume; step += 0.1f) {
      loudest = step;
      seconds += 0.01f;
    }
  }
  float loudest = 0, seconds = 0;
};

void AudioManager::PlaySound(SoundName name, PlaySoundWay way) {
  auto* source = GetSourceFor(name);
  if (!source) return;
  source->Loop = way.loop;
  source->Pitch = way.pitch;
  if (FadesIn(name.table, *source)) {
    Fade fade(way.volume);
    playSource = source;
    // Silent before Play, or the song would begin at the volume left from last time. SetVolume
    // then stores the loudest step as the source's volume.
    source->Volume = 0;
    source->Play();
    source->SetVolume(fade.loudest, fade.seconds);
  } else {
    source->Volume = way.volume;
    source->Play();
  }
  if (way.stopOthers) StopOthers(source);
}
void AudioManager::StopOthers(const SoundSource* but) {
  for (auto* rows : AllRows())
    for (auto& row : *rows)
      if (&row.Source != but) row.Source.Stop();
}

void AudioManager::StopSound(SoundName name) {
  auto* source = GetSourceFor(name);
  if (!source) return;
  // The song that faded in last is cut at once. For others the time comes from their present
  // volume, so 0.65 gives 0.03 s.
  bool isFading = FadesOut(name.table, *source) && source != playSource;
  source->Stop(isFading ? Fade(source->Volume).seconds : 0);
}
void AudioManager::PlayOneInstance(SoundName name) {
  if (!IsPlaying(name)) PlaySound(name);
}

bool AudioManager::PlaySoundOneShot(SoundName name, OneShotWay way) {
  auto* row = Find(name);
  if (!row) return false;
  auto& source = row->Source;
  // Out of silence a shot is not held back. Over a clip of 2 s with an offset of 0.05, a request
  // less than 0.1 s after lastLayered is refused, and a refused one sets that time anew as well.
  if (source.IsPlaying()) {
    double since = Time::Now() - row->lastLayered;
    row->lastLayered = Time::Now();  // whoever asks all the time waits for silence
    if (since < source.Clip.Length() * row->SoundOnTimeOffset) return false;
  }
  if (name == GameAudioNames::TopBarTargetInOut) {
    // Counter 0 gives pitch 1, 1 gives 1.0666 and 15 nearly 2; from 16 on the clamp holds it at 2.
    // TopBarInOutPitchWatchDog sets the counter back.
    source.Pitch = std::clamp(1 + 0.0666f * float(TopBarInOutPitchCounter++), 1.0f, 2.0f);
  } else {
    source.Pitch = way.pitch;
    if (name.table != AudioType::Map) source.Volume = way.volume;
    if (name.table == AudioType::Animal) source.Pan = way.pan;
  }
  source.PlayOneShot();
  return true;
}

void AudioManager::SetSoundAndMusicSnapShot(bool isMusicOn, bool isSoundOn) {
  snapShot = isMusicOn ? (isSoundOn ? "OnMasterSnapShot" : "OffSoundSnapShot")
                       : (isSoundOn ? "OffMusicSnapShot" : "OffMasterSnapShot");
  Mixer::Use(snapShot, 0.01f);
}

// --- sounds with a way of their own
void AudioManager::SoundRandomPitch() { PlayPop(1); }
void AudioManager::SmallPopSound() { PlayPop(0.5f); }
void AudioManager::PlayPop(float volume) {
  static constexpr float pitches[] = {0.55f, 0.57f, 0.59f, 0.51f, 0.53f, 0.55f, 0.57f, 0.60f, 0.70f, 0.75f, 0.85f};
  // The upper end is left out, so steps 1 to 11 match the eleven pitches. A step drawn twice
  // running plays at pitch 1 instead, which is not in the list, so the two pops still differ.
  int step = Random::Range(1, 12);
  bool isSameAgain = step == controlNumberForPitch;
  controlNumberForPitch = step;
  PlaySoundOneShot(GameAudioNames::BallPop1, {.pitch = isSameAgain ? 1 : pitches[step - 1], .volume = volume});
}

// PlayPops asks for one pop at first and one after each pause: two for groups of 2 to 4, four for
// 5 to 7, five from 8 on. The arrays are static because the span is still read after a wait.
static std::span<const float> PausesBetweenPops(int groupSize) {  // in seconds
  static constexpr float few[]{0.128f}, some[]{0.064f, 0.0832f, 0.0864f}, many[]{0.064f, 0.0848f, 0.0896f, 0.0944f};
  if (groupSize < 5) return few;
  if (groupSize < 8) return some;
  return many;
}
Task<> AudioManager::PlayPops(int groupSize) {
  if (groupSize < 2) co_return;
  SoundRandomPitch();
  for (float pause : PausesBetweenPops(groupSize)) {
    co_await Seconds(pause);
    SoundRandomPitch();
  }
}
void AudioManager::GroupPopSound(int groupSize) { PlayPops(groupSize).Forget(); }

Task<> AudioManager::PlayFragileBallExp() {
  co_await Seconds(0.2f);
  PlaySound(GameAudioNames::FragileBallExp);
}
void AudioManager::FragileBallExpSound() { PlayFragileBallExp().Forget(); }

Task<> AudioManager::PlayLevelSound() {
  co_await Seconds(LoadingScreenNotificationSoundWaitTime);
  PlaySoundOneShot(GameAudioNames::LevelSound);
}
void AudioManager::LoadingScreenNotificationSound() { PlayLevelSound().Forget(); }

// After half a second to a second of quiet the next row of goals begins at the lowest pitch again.
Task<> AudioManager::TopBarInOutPitchWatchDog(int watch) {
  int before = 0;
  // At 0 the counter is looked at every frame. Once it has risen, it is compared after each
  // TopBarInOutPitchResetTime and goes back to 0 when it has not moved since the last look.
  while (watch == watches) {
    if (TopBarInOutPitchCounter == before) {
      TopBarInOutPitchCounter = before = 0;
      co_await EndOfFrame();
    } else {
      before = TopBarInOutPitchCounter;
      co_await Seconds(TopBarInOutPitchResetTime);
    }
  }
}

// --- places
void AudioManager::ChangeSoundGroupsOnTransition(std::string_view sceneName) {
  if (sceneName.find("Level") != sceneName.npos) {
    ++levelSong;
    GameSound();
  } else if (sceneName == "MainMenu") {
    // Stays set through any levels in between until EnterMap clears it, so only the first map
    // after the menu is delayed.
    mainMenuToMap = 1;
    ++visits, ++watches;
    StopMapAnimalSound2();
    PlaySound(MapAudioNames::BackgroundSong, {.loop = true});
  }
}

void AudioManager::GameSound() {
  ++visits;
  StopMapAnimalSound2();
  InGameMixSound();
  for (auto* rows : AllRows())
    for (auto& row : *rows) row.lastLayered = Time::Now();
  TopBarInOutPitchWatchDog(++watches).Forget();
}
void AudioManager::InGameMixSound() {
  bool hasWater = LevelHasWater.Ask();
  auto song = GameAudioNames::GameSong;
  if (hasWater) song = GameAudioNames::GameSong_WaterLevel;
  else if (HighestFieldIndex.Ask() > 1 || LevelHasFragileGoal.Ask()) song = GameAudioNames::GameSongSecond;
  // Must come before PlaySound, which picks the clip by it. With two further clips in the source,
  // levelSong 7 gives 7 % 3 = 1, the first of those two.
  GetSourceFor(song)->Turn = std::size_t(levelSong);
  PlaySound(song, {.loop = true, .stopOthers = true});
  // Begins after the song, whose stopOthers would otherwise silence it, and for the same reason
  // does not stop others itself.
  PlaySound(hasWater ? GameAudioNames::WaterLevelBackgroundEffect : GameAudioNames::GameBackgroundSong, {.loop = true});
}

void AudioManager::MapSound() { EnterMap(++visits).Forget(); }
Task<> AudioManager::EnterMap(int visit) {
  if (mainMenuToMap == 1) {
    mainMenuToMap = 0;
    co_await Seconds(2);  // the main menu still sounds
    // In those two seconds the player may have gone to a level or back to the menu; both raise
    // visits, and the map's music must not begin there.
    if (visit != visits) co_return;
  }
  MapMixSound();
  MapAnimalSound2();
  PlaySound(MapAudioNames::BackgroundSong, {.loop = true});
  ++watches;
}
void AudioManager::MapMixSound() {
  int level = StaticPlayerPref::LastOpenedLevel();
  auto song = Random::Range(1, 3) == 1 ? MapAudioNames::MapSong : MapAudioNames::MapSongSecond;
  // Up to level 99 the draw between the two songs stands; levels 100 to 199 and those from 200 on
  // have a fixed one.
  if (level > 199) song = MapAudioNames::MapSongSecond;
  else if (level > 99) song = MapAudioNames::MapSong_100Level;
  PlaySound(song, {.loop = true, .stopOthers = true});
}

// --- animals of the map
static AnimalAudioNames AnyAnimal() {
  struct Herd {
    int first, last;
    AnimalAudioNames sound;
  };
  // Both ends belong to the range, so a cow has 10 chances in 100 and a chicken 24. The six
  // numbers between the ranges, such as 10 and 45, fall through to Blank.
  static constexpr Herd herds[] = {{0, 9, AnimalAudioNames::CowSound},      {11, 19, AnimalAudioNames::RoosterSound},
                                   {21, 29, AnimalAudioNames::GooseSound},  {31, 44, AnimalAudioNames::BirdSound},
                                   {46, 59, AnimalAudioNames::GoatSound},   {61, 74, AnimalAudioNames::SheepSound},
                                   {76, 99, AnimalAudioNames::ChickenSound}};
  int chance = Random::Range(0, 100);
  for (auto& herd : herds)
    if (chance >= herd.first && chance <= herd.last) return herd.sound;
  return AnimalAudioNames::Blank;  // now and then all are quiet
}
void AudioManager::MapAnimalSound2(int minWaitTime, int maxWaitTime) {
  PlayAnimals(++herds, minWaitTime, maxWaitTime).Forget();
}
Task<> AudioManager::PlayAnimals(int herd, int minWaitTime, int maxWaitTime) {
  co_await Seconds(2);
  // Checked after each wait and before the next sound, so a herd that was stopped or replaced
  // makes no further sound, though its task ends only when its wait does.
  while (herd == herds) {
    float pan = Random::Range(-0.5f, 0.5f);
    int seconds = Random::Range(minWaitTime, maxWaitTime);
    PlaySoundOneShot(AnyAnimal(), {.pan = pan});
    co_await Seconds(float(seconds));
  }
}
void AudioManager::StopMapAnimalSound2() {
  ++herds;
  for (auto& row : tables.AnimalSounds) row.Source.Stop();
}
