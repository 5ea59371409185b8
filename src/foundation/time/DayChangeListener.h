// Tells that a new day has begun, within a second of it; also when the clock was set back to another day.
#pragma once
#include "engine/DateTime.h"
#include "foundation/common/SlowBehaviour.h"

class DayChangeListener : public SlowBehaviour {  // on the device
 public:
  static inline Event<> DayChanged;

 private:
  void OnEnabled() override;
  void SlowUpdate() override;
  DateTime today;
};

class DayChangeListenerUtc : public SlowBehaviour {  // in UTC, by a tester's time if one is set
 public:
  static inline Event<> DayChanged;

 private:
  void OnEnabled() override;
  void SlowUpdate() override;
  DateTime today;
};
