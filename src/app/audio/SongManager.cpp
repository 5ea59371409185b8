/*
 * Writes repeats out into the list once, then looks at every frame whether the next song is due on
 * the mixer's clock. Songs begin only while the active scene has "Level" in its name.
 */
#include "app/audio/SongManager.h"

#include "engine/Scenes.h"

DESCRIBE(SongClass, Sources, RepeatTime)
DESCRIBE(SongManager, SongList, RandomLevelSong, LevelBackground, nextClip, startTime)

void SongManager::OnAwake() {
  if (Instance) object->Destroy();
  else Instance = this;
}
void SongManager::OnStart() {
  if (Instance != this) return;
  RepeatSongs();
  Run(SongControl());
}

// Repeats follow their song; what stood there goes to the end of the list.
void SongManager::RepeatSongs() {
  // With A three times and then B, the list grows from A B to A A B and then A A A B. Copies have
  // a RepeatTime of 1, so they are not repeated again.
  for (std::size_t i = 0; i < SongList.size(); ++i)
    for (std::size_t last = i; SongList[i].RepeatTime > 1; --SongList[i].RepeatTime) {
      SongList.push_back({SongList[i].Sources});
      std::swap(SongList[++last], SongList.back());
    }
}

Routine SongManager::SongControl() {
  startTime = Mixer::Now() + 2;
  while (true) {
    co_await EndOfFrame();
    auto scene = Scenes::Active();
    bool isInLevel = scene && scene->Name.find("Level") != std::string::npos;
    if (isInLevel && !SongList.empty() && Mixer::Now() > startTime) PlayNext();
  }
}
void SongManager::PlayNext() {
  if (LevelBackground) LevelBackground->SetActive(true);
  auto& song = SongList[nextClip];
  for (auto& source : song.Sources) source.Play(startTime - Mixer::Now());
  if (!song.Sources.empty()) startTime += song.Sources[0].Clip.Length();
  // Comes after the length is read, since song refers to a place in the list that may hold another
  // one afterwards.
  if (nextClip == 0 && RandomLevelSong) Random::Shuffle(SongList);
  nextClip = (nextClip + 1) % int(SongList.size());
}
