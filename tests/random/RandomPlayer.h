// Plays the game by chance: taps on whatever takes them and beside it, drags, back keys, visits elsewhere, lost
// networks, and in between what leads on. All of it is written down as a journey, which plays the same again.
#pragma once
#include <fstream>

#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/scenario/Scenario.h"

class RandomPlayer {
 public:
  RandomPlayer(int seed, std::filesystem::path journey);

  void Do(const std::string& step);  // one line of a journey; fails as that does, and on any error in the log
  void PlayFor(float seconds);
  void GoOn();        // a quarter of a second, as somebody who knows what leads on
  void ComeToRest();  // from anywhere: to the map, where nothing waits. Fails if there is no way
  void WinLevel();    // from the map, if that leads to one
  static bool CanTap(const std::string& name);
  static bool IsPlaying();  // a level, which takes taps
  void Win();               // that level
  static bool Holds(const std::string& expectation);
  void MayLog(const std::string& error);  // in the game that runs, and from then on: it is no fault
  int Lines() const { return lines; }
  void TakePicture(const std::string& name);  // of what went wrong

  bool StaysOffline = false;
  std::vector<std::string> Windows, AllWindows;  // that have come by now, in their order; of all, the first time each

  Dice dice;

 private:
  void NoteWindow();
  struct Act {
    int weight;
    void (RandomPlayer::*act)();
  };
  void TapButton();
  void TapTwice();
  void TapAnywhere();
  void Drag();
  void Back();
  void Wait();
  void LeaveForAWhile();
  void LoseOrFindNetwork();
  std::string LastWindows() const;
  std::string AnyPlace();
  std::string PlaceOfAnyButton();

  Scenario scenario;
  std::ofstream journey;
  int lines = 0;
  std::vector<Ref<Object>> open;  // windows: one that another has covered comes back
};
