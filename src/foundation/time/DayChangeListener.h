// Tell that a new day has begun, within a second of it; also when the clock was set back to another day.
// Nothing uses it today.
#pragma once
#include "engine/DateTime.h"
#include "foundation/common/SlowBehaviour.h"

template <class Self> class DayWatch : public SlowBehaviour {  // Self knows which day it is
 public:
  static inline Event<> DayChanged;

 private:
  void OnEnabled() override { day = Self::Today(); }
  void SlowUpdate() override {
    DateTime today = Self::Today();
    if (std::exchange(day, today) != today) DayChanged.Raise();
  }
  DateTime day;
};

class DayChangeListener : public DayWatch<DayChangeListener> {  // on the device
 public:
  static DateTime Today();
};

class DayChangeListenerUtc : public DayWatch<DayChangeListenerUtc> {  // in UTC, by a tester's time if one is set
 public:
  static DateTime Today();
};
