// Plays the game by taps, from wherever it stands, as somebody does who has never seen it: presses the buttons that
// lead on, does in a level what its goals ask for, and waits for lives when there are none.
//
//   call Newcomer.Play
//   until pref lastOpenedLevel 25 within 3600
#pragma once
#include "devtools/LevelPlayer.h"
#include "engine/Service.h"

class Newcomer : public Entity {
 public:
  Newcomer() = default;
  explicit Newcomer(LevelPlayer player) : player(player) {}
  Task<> Play();       // as long as the game runs
  void DoNextThing();  // if there is something to do now

 private:
  LevelPlayer player;
};
