// What is won for a while: lives without limit, rockets that cost nothing. Its end is stored, and how long it had to
// run when something was added last, for a clock that is set right.
#pragma once
#include "engine/DateTime.h"
#include "foundation/prefs/PlayerPrefsEnums.h"

class Boost {
 public:
  constexpr explicit Boost(PlayerPrefsEnums end) : key(end) {}
  DateTime End() const;         // UTC; long ago if there was none
  TimeSpan Left() const;        // never below 0
  void Add(int minutes) const;  // to what is left
  void Stop() const;

 private:
  void Store(DateTime end) const;
  PlayerPrefsEnums key;
};
