/*
 * Fills and places the two bubbles; a call while one is shown changes nothing in it.
 */
#include "liveops/events/daily/view/EventPopovers.h"

#include "app/goods/GiftLabels.h"

DESCRIBE(NewDailyEventChestPopover, rewardGroup)
DESCRIBE(NewDailyEventLockPopover)

void NewDailyEventChestPopover::ShowPopover(const std::vector<GiftAmount>& gifts, Vector2 position) {
  // Must come before ShowEach, which would replace the gifts on view.
  if (IsShown()) return;
  ShowEach(gifts, rewardGroup->GetAllInChildren<ImageLabel>());
  ShowAt(position);
}

void NewDailyEventLockPopover::ShowPopover(Vector2 position) {
  if (!IsShown()) ShowAt(position);
}
