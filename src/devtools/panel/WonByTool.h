// Notes levels and stars that come from what testers call, not from playing.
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
