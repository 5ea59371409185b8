// What gifts that are kept in stock are called and what they do, by content/foundation/rewards/Texts.json.
#pragma once
#include "engine/Text.h"
#include "foundation/rewards/GiftType.h"

struct GiftText {
  TextKey Name, Description;
  static GiftText Of(GiftType kind);  // empty ones for others
};
