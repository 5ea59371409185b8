// The bubble that tells what is in a chest of the treasure's window. It stays until the next touch.
#pragma once
#include "app/popups/Popover.h"
#include "foundation/rewards/GiftAmount.h"

class EndlessTreasurePopoverController : public SceneSingleton<EndlessTreasurePopoverController, Popover> {
 public:
  void OpenPopover(const std::vector<GiftAmount>& gifts, Vector2 position);

 private:
  Ref<Object> rewardGroup;  // a child for each gift, with an Icon and an Amount
};
