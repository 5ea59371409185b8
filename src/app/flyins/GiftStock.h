// What the player has of each kind of gift: where all that is won or bought ends up.
#pragma once
#include "foundation/rewards/GiftAmount.h"

class GiftStock {
 public:
  static bool CanHold(GiftType kind);
  static int Of(GiftType kind);  // of unlimited boosters the minutes left
  static void Add(GiftAmount gift);
};
