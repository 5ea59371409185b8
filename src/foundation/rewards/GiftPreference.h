// The place of one gift on the screen, such as a slice of the lucky wheel.
#pragma once
#include "engine/Text.h"
#include "foundation/rewards/GiftType.h"
#include "foundation/text/TimeLimitedAddon.h"

class GiftPreference : public Component {
 public:
  void SetUnlimitedCase(int minutes);  // it lasts for a time

  GiftType giftType = GiftType::None;
  int amount = 0;
  Ref<TimeLimitedAddon> Timed;
  Ref<Label> Count;
};
