// Brings the rewards of a package in sight, a chest or those beside it at a time, and lets them fly.
#pragma once
#include "app/goods/GiftLabels.h"
#include "app/goods/Goods.h"
#include "engine/View.h"
#include "liveops/treasure/view/EndlessTreasureLook.h"

class EndlessTreasureReveal : public Component {
 public:
  Routine ShowClaimableRewards(std::string what, bool isChest, EndlessTreasureLook look);  // until they have landed
  void Tap();  // opens the chest, or claims; does nothing in between

 private:
  void OnEnabled() override;
  Routine ThrowTheChest(EndlessTreasureLook look);
  Routine CloseTheChest();
  Routine BringOut(bool isChest);
  Giving HowToGive() const;
  void HideRewards();
  Routine WaitForTap(Ref<Object> button);

  Ref<Animator> chest;
  Ref<Picture> closedChest, openChest;
  Ref<Frame> rewards;  // has the places
  std::vector<Ref<ImageLabel>> places;
  Ref<Object> openButton, claimButton;
  float chestGiftDistance = 400;  // of the rewards over the middle, in pixels; without a chest they are there
  GiftLabels shown;
  bool isTapped = false;
};
