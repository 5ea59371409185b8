#include "liveops/treasure/view/EndlessTreasurePackageChest.h"

#include "liveops/events/daily/view/EventPopovers.h"

DESCRIBE(EndlessTreasurePackageChest, picture, OpenPopover)

void EndlessTreasurePackageChest::FillChestData(Sprite look, std::vector<GiftAmount> rewards) {
  picture->Sprite = look;
  gifts = std::move(rewards);
}
void EndlessTreasurePackageChest::OpenPopover() {
  NewDailyEventChestPopover::Instance->ShowPopover(gifts, object->Position());
}
