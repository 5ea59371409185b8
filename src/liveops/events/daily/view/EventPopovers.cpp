#include "liveops/events/daily/view/EventPopovers.h"

#include "liveops/events/daily/view/StepReward.h"

DESCRIBE(NewDailyEventChestPopover, rewardGroup)
DESCRIBE(NewDailyEventLockPopover)

void NewDailyEventChestPopover::ShowPopover(const std::vector<GiftAmount>& gifts, Vector2 position) {
  if (IsShown()) return;
  StepReward::ShowEach(gifts, rewardGroup->Children());
  ShowAt(position);
}

void NewDailyEventLockPopover::ShowPopover(Vector2 position) {
  if (!IsShown()) ShowAt(position);
}
