// Plays every sound and song of the game, by name. It is there from the first moment of the game, in every scene.
//
//   AudioManager::Instance->PlaySoundOneShot(MapAudioNames::ButtonClick);
//   AudioManager::Instance->PlaySound(GameAudioNames::GameWin, {.loop = true, .stopOthers = true});
#pragma once
#include "app/audio/SoundNames.h"
#include "app/audio/SoundSource.h"
#include "engine/Complete.h"
#include "engine/Service.h"

struct SoundsWithID {  // a row of a table
  std::string AudioName;
  SoundSource Source;
  float SoundOnTimeOffset = 0.05f;  // the part of its length that lies at least between two single shots
  double lastLayered = 0;           // when one was last asked for over another
};
struct SoundTables {  // in the order of the names
  template <class Names> using Of =
      Complete<std::vector<SoundsWithID>, InOrder<"AudioName", Each<Names, Names::Blank>>>;
  Of<MenuAudioNames> MenuSounds;
  Of<MapAudioNames> MapSounds;
  Of<GameAudioNames> GameSounds;
  Of<AnimalAudioNames> AnimalSounds;
  Of<MiniGamesAudioNames> MiniGameSounds;
};

struct PlaySoundWay {
  bool loop = false;
  bool stopOthers = false;  // at once, in all tables
  float pitch = 1, volume = 1;
};
struct OneShotWay {
  float pitch = 1;
  float pan = 0;     // only of animals
  float volume = 1;  // not of the map's sounds
};

class AudioManager : public Entity {
 public:
  static inline Service<AudioManager> Instance;
  AudioManager();

  void PlaySound(SoundName name, PlaySoundWay way = {});  // from its beginning; songs fade in
  // Once, over what its source plays. False if that is too soon after the last one.
  bool PlaySoundOneShot(SoundName name, OneShotWay way = {});
  void PlayOneInstance(SoundName name);  // unless it is playing
  void StopSound(SoundName name);        // songs fade out
  bool IsPlaying(SoundName name);
  SoundSource* GetSourceFor(SoundName name);  // none for Blank; it is there for as long as the game runs

  void SetSoundAndMusicSnapShot(bool isMusicOn, bool isSoundOn);  // what the player's two switches leave audible

  void SoundRandomPitch();                // the pop of a ball, each a little different
  void SmallPopSound();                   // softer: of one among many that pop
  void GroupPopSound(int groupSize);      // a few pops, more for a bigger group
  void FragileBallExpSound();             // 0.2 s from now
  void LoadingScreenNotificationSound();  // 0.5 s from now

  void MapSound();   // the music of the map; the scene flow calls it whenever the player comes there
  void GameSound();  // the music of the level; each level begins it by itself
  void MapAnimalSound2(int minWaitTime = 6, int maxWaitTime = 12);  // animals far away, until they are stopped
  void StopMapAnimalSound2();

  // What the level answers when its music begins.
  static inline Event<bool()> LevelHasWater;
  static inline Event<int()> HighestFieldIndex;
  static inline Event<bool()> LevelHasFragileGoal;

 private:
  static const Connection sceneLoaded, soundSwitched;
  void ChangeSoundGroupsOnTransition(std::string_view sceneName);
  std::array<std::vector<SoundsWithID>*, 5> AllRows();
  SoundsWithID* Find(SoundName name);
  void StopOthers(const SoundSource* but);
  void InGameMixSound();
  void MapMixSound();
  Task<> EnterMap(int visit);
  Task<> PlayAnimals(int herd, int minWaitTime, int maxWaitTime);
  void PlayPop(float volume);
  Task<> PlayPops(int groupSize);
  Task<> PlayFragileBallExp();
  Task<> PlayLevelSound();
  Task<> TopBarInOutPitchWatchDog(int watch);

  SoundTables tables;
  std::string snapShot;               // the one in use
  SoundSource* playSource = nullptr;  // the song that faded in last
  int levelSong = 0;                  // whose turn it is in this level
  int controlNumberForPitch = 0;      // the last step of a pop's pitch
  int TopBarInOutPitchCounter = 1;    // goals that have reached the top bar in quick succession
  float TopBarInOutPitchResetTime = 0.5f, LoadingScreenNotificationSoundWaitTime = 0.5f;

  // Each begin and each end counts one up; what runs under an older number ends.
  int visits = 0, herds = 0, watches = 0;
};
