/*
 * Keeps the picture and gifts that a card hands over, so that a press can show those gifts in the
 * bubble at the chest's position.
 */
#include "liveops/treasure/view/EndlessTreasurePackageChest.h"

#include "liveops/treasure/view/EndlessTreasurePopoverController.h"

DESCRIBE(EndlessTreasurePackageChest, picture, OpenPopover)

void EndlessTreasurePackageChest::FillChestData(Sprite look, std::vector<GiftAmount> rewards) {
  picture->Sprite = look;
  gifts = std::move(rewards);
}
void EndlessTreasurePackageChest::OpenPopover() {
  EndlessTreasurePopoverController::Instance->OpenPopover(gifts, object->Position());
}
