// Boosters that cost nothing for a while.
#pragma once
#include "engine/DateTime.h"
#include "foundation/rewards/GiftType.h"

struct UnlimitedBooster {
  DateTime Date;         // its end, UTC
  bool Existed = false;  // it hasn't come yet
  GiftType Type = GiftType::None;

  static UnlimitedBooster Of(GiftType kind);    // the rocket, bomb or disco, or its unlimited kind
  static void Add(GiftType kind, int minutes);  // to what is left
  int MinutesLeft() const;                      // whole ones
};
