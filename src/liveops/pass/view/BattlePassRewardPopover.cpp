/*
 * Fills the bubble either with the gifts of a chest or, for a single reward, with a line on how to
 * get it, and then shows it at the given place.
 */
#include "liveops/pass/view/BattlePassRewardPopover.h"

#include "app/goods/GiftLabels.h"
#include "liveops/pass/BattlePassManager.h"

DESCRIBE(BattlePassRewardPopover, rewardGroups, descriptionText)

void BattlePassRewardPopover::SetVisualsAndAnimate(const std::vector<GiftAmount>& rewards, Vector2 position,
                                                   bool isFree) {
  // The free side counts as owned by everybody, so its text asks only for acorns.
  bool isChest = rewards.size() > 1, isOwned = isFree || BattlePassManager::IsPaidBattlePassBought();
  rewardGroups->SetActive(isChest);
  if (isChest) ShowEach(rewards, rewardGroups->GetAllInChildren<ImageLabel>());
  descriptionText->object->SetActive(!isChest);
  descriptionText->Key = isOwned ? "Collect more acorns to unlock this stage."
                                 : "Complete this stage and activate the Pellamo Pass to claim this reward!";
  ShowAt(position);
}
