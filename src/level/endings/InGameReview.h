// The review of the game that a device's store lets the player write without leaving it.
#pragma once
#include "engine/Event.h"

class InGameReview {
 public:
  static inline Event<> CreateReview;  // the store decides whether it is shown
};
