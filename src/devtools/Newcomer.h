// Plays the game by taps, from wherever it stands, as somebody does who has never seen it: presses the buttons that
// lead on, does in a level what its goals ask for, and waits for lives when there are none.
//
//   call Newcomer.PlayUntilWon 25
//   until pref lastOpenedLevel 25 within 7200
#pragma once
#include "devtools/LevelPlayer.h"
#include "engine/Object.h"
#include "engine/Service.h"

class Newcomer : public Entity {
 public:
  Newcomer() = default;
  explicit Newcomer(LevelPlayer player) : player(player) {}
  Task<> PlayUntilWon(int level);
  void DoNextThing();   // if there is something to do now
  float Pause = 0.25f;  // seconds between two looks at what is there

 private:
  double SecondsHere();  // in the same window, or outside of all
  bool TryLeave();
  bool TryGiveUpWindow();
  LevelPlayer player;
  Ref<Object> window;  // that shows, or none, and since when
  double shownAt = 0;
};
