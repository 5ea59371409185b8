// What the offer to go on asks of the wheel that can be turned in its place. As long as nobody answers there is none.
#pragma once
#include "engine/Event.h"

class LotterySlots {
 public:
  static inline Event<bool()> IsThere;
  static inline Event<int()> SpinCost;          // coins
  static inline Event<int()> SpinsInThisLevel;  // the first is for a video
};
