// What the settings ask of support.
#pragma once
#include "engine/Event.h"

class SupportSlots {
 public:
  static inline Event<> CreateReport;  // opens the form in which players tell of problems
};
