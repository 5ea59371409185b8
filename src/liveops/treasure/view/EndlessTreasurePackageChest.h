// A chest on a card of the treasure. Pressed, it tells what is in it.
#pragma once
#include "engine/Drawing.h"
#include "foundation/rewards/GiftAmount.h"

class EndlessTreasurePackageChest : public Component {
 public:
  void FillChestData(Sprite look, std::vector<GiftAmount> rewards);
  void OpenPopover();

 private:
  Ref<Picture> picture;
  std::vector<GiftAmount> gifts;
};
