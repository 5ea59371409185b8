// The two bubbles of the daily event, over all its windows.
#pragma once
#include "app/popups/Popover.h"
#include "foundation/rewards/GiftAmount.h"

class NewDailyEventChestPopover : public SceneSingleton<NewDailyEventChestPopover, Popover> {
 public:
  void ShowPopover(const std::vector<GiftAmount>& gifts, Vector2 position);  // what is in a chest there

 private:
  Ref<Object> rewardGroup;  // a child for each gift, with an Icon and an Amount
};

class NewDailyEventLockPopover : public SceneSingleton<NewDailyEventLockPopover, Popover> {
 public:
  void ShowPopover(Vector2 position);  // the step there has yet to be reached
};
