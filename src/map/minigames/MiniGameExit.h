// The ways out of a mini game, for its windows.
#pragma once
#include <string>

class MiniGameExit {
 public:
  static void GiveUp(const std::string& status);  // as analytics calls it: the level after the game can be played
  static void ReturnAfterWin();
};
