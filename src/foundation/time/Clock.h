// What time it is, for all features.
#pragma once
#include <optional>

#include "engine/DateTime.h"

class Clock {
 public:
  // The device's clock, or a tester's time: countdowns, lives, gifts, offers. Players can set it wrong.
  static DateTime UtcNow();
  static DateTime Now();    // in the device's zone: what is stored or told as the player's own time
  static DateTime Today();  // its midnight

  // The network's time, whatever the device says; in UTC. It goes on while the line is lost. Until a time server has
  // answered there is none, and the device's clock has to do: for that ask NetworkUtcNow.
  static std::optional<DateTime> KnownNetworkUtcNow();
  static DateTime NetworkUtcNow();
  static bool IsNetworkTimeDue();  // an answer is on its way
};
