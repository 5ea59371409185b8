// Keeps a wrong clock from costing players anything. Offers and gifts go by the device's clock; that can be set ahead,
// or begin with an old date after the battery was empty, and is set right again some day. So whoever stores when
// something ends, or when it was claimed, asks here what that means now.
//
//   if (Dates::IsOver(end, isPaidFor)) BeginAnew(NextMonday(Dates::Now()));
#pragma once
#include "engine/DateTime.h"

class Dates {
 public:
  // --- Seasons, weeks, events: they last until a stored moment. While the network's time is on its way, none of them
  // ends. If it is known and more than an hour away from the device's, the end has to lie behind by both. Without it
  // the device's clock decides, but not about what was paid for.
  static bool IsOver(DateTime end, bool isPaidFor = false);
  static TimeSpan TimeLeft(DateTime end);  // never below 0
  // From when a new end is reckoned, in UTC: the device's clock, or the network's while they are so far apart.
  static DateTime Now();
  // What began while the clock was ahead ends too late. Once the network's time agrees with the clock, this is the end
  // of what begins now: endOf(begin). `tolerance`: by how much a clock may have been ahead and begun the next one for
  // good.
  template <class F> static DateTime Corrected(DateTime end, F endOf, TimeSpan tolerance = TimeSpan::Hours(1)) {
    return end > endOf(Now() + tolerance) && IsClockRight() ? endOf(Now()) : end;
  }

  // --- Claims and boosts. What lies further ahead than it can was stored while the clock was ahead, and counts from
  // the moment at which that is noticed. The stored value stays: if it is the clock that was behind, it holds again
  // later. The year 9999 means never. `name` is that of the stored value.
  static DateTime Claim(const std::string& name, DateTime claim);  // can be a day ahead
  static DateTime BoostEnd(const std::string& name, DateTime end, TimeSpan longest);
  // Now, as it is to be stored: by the network's time if the clock is behind by more than that.
  static DateTime Stamp(TimeSpan behind = TimeSpan::Hours(1));

 private:
  static bool IsClockRight();
};
