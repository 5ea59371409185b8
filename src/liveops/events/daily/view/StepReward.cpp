/*
 * Turns a step's gifts into what is drawn: none shows nothing, one its picture and amount, several
 * a chest. Show stores the gifts, and IsChest and Open go by them.
 */
#include "liveops/events/daily/view/StepReward.h"

#include "app/goods/GiftLabels.h"
#include "liveops/events/daily/view/EventPopovers.h"

DESCRIBE(StepReward, rewardImage, rewardAmount, chest, Open, IsChest)

std::vector<GiftAmount> StepReward::GiftsOf(const NewEventStep& step) {
  std::vector<GiftAmount> gifts;
  for (auto& gift : step.gift.giftClasses)
    if (gift.amount > 0) gifts.push_back({gift.giftType, gift.amount});
  return gifts;
}

void StepReward::Show(const NewEventStep& step) {
  gifts = GiftsOf(step);
  bool isSingle = gifts.size() == 1;
  // Needs the new gifts already stored, since IsChest counts them.
  chest->SetActive(IsChest());
  rewardImage->object->SetActive(isSingle);
  rewardAmount->object->SetActive(isSingle);
  if (isSingle) ShowGift(gifts[0], *rewardImage, *rewardAmount);
}

void StepReward::Open() {
  if (IsChest()) NewDailyEventChestPopover::Instance->ShowPopover(gifts, object->Position());
}
