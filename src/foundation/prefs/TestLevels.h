// Levels that don't count as others do.
#pragma once
#include "engine/Storage.h"

inline constexpr int lastRealLevel = 8999;  // those above are for tests: they bring nothing

// Levels that a tool has won. Where there are some, the player stays on the testers' game server, also when he has left
// test mode: until all that is stored is cleared. Copies of his progress bring them to his other devices.
class TestLevels {
 public:
  static bool AreThere() { return stored == 1; }
  static void Note() { stored = 1; }

 private:
  static constexpr Stored<int> stored{"testLevels"};
};
