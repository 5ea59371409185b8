// Plays a list of songs in a level, each beginning where the last one ends. Nothing uses it today.
#pragma once
#include "app/audio/SoundSource.h"
#include "engine/Component.h"

struct SongClass {
  std::vector<SoundSource> Sources;  // all play together, for as long as the first one lasts
  int RepeatTime = 1;                // so often in the list
};

class SongManager : public Component {
 public:
  static inline Ref<SongManager> Instance;  // a later one's whole object goes

  std::vector<SongClass> SongList;
  bool RandomLevelSong = false;  // another order after each first song
  Ref<Object> LevelBackground;   // is shown with the first song

 private:
  void OnAwake() override;
  void OnStart() override;
  void RepeatSongs();
  Routine SongControl();
  void PlayNext();

  int nextClip = 0;
  double startTime = 0;  // of the next song, on the mixer's clock
};
