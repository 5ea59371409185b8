// The bubble of the season pass: what is in a chest, or what it takes to claim something.
#pragma once
#include "app/popups/Popover.h"
#include "foundation/rewards/GiftAmount.h"

class BattlePassRewardPopover : public SceneSingleton<BattlePassRewardPopover, Popover> {
 public:
  void SetVisualsAndAnimate(const std::vector<GiftAmount>& rewards, Vector2 position, bool isFree);

 private:
  Ref<Object> rewardGroups;  // a child for each gift, with an Icon and an Amount
  Ref<Label> descriptionText;
};
