// Notes levels and stars that something does which testers call, but for players to play them.
#pragma once
#include "foundation/prefs/TestLevels.h"

int CountWon();  // levels, also the running one, and stars

template <class F> auto NoteIfWonBy(F work) {
  struct Check {
    int before = CountWon();
    ~Check() {
      if (CountWon() > before) TestLevels::Note();
    }
  } check;
  return work();
}
