// Levels that a tool has won. Where there are some, the player stays on the testers' game server, also when he has left
// test mode: until all that is stored is cleared.
#pragma once
#include "engine/Storage.h"

class TestLevels {
 public:
  static bool AreThere() { return stored == 1; }
  static void Note() { stored = 1; }
  template <class F> static void NoteIfWonBy(F work) {
    int before = Won();
    work();
    if (Won() > before) Note();
  }

 private:
  static int Won();  // also the running one
  static constexpr Stored<int> stored{"testLevels"};
};
