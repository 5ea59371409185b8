#include "liveops/events/daily/view/StepReward.h"

#include "foundation/rewards/GiftTypeExtensions.h"
#include "foundation/rewards/IconsPlaceholder.h"
#include "foundation/text/TimeLimitedAddon.h"
#include "liveops/events/daily/view/EventPopovers.h"

DESCRIBE(StepReward, rewardImage, rewardAmount, chest, Open, IsChest)

std::vector<GiftAmount> StepReward::GiftsOf(const NewEventStep& step) {
  std::vector<GiftAmount> gifts;
  for (auto& gift : step.gift.giftClasses)
    if (gift.amount > 0) gifts.push_back({gift.giftType, gift.amount});
  return gifts;
}

void StepReward::ShowGift(GiftAmount gift, Picture& picture, Label& amount) {
  auto* icon = IconsPlaceholder::Instance->Find(gift.type);
  picture.Sprite = icon ? *icon : Sprite("icon_gift");
  amount.Text = IsUnlimited(gift.type) ? TimeLimitedAddon::GetDurationText(gift.amount) : ToGiftAmountString(gift);
}

void StepReward::ShowEach(const std::vector<GiftAmount>& gifts, const std::vector<Ref<Object>>& places) {
  for (std::size_t i = 0; i < places.size(); ++i) {
    places[i]->SetActive(i < gifts.size());
    if (i < gifts.size())
      ShowGift(gifts[i], *places[i]->Child("Icon")->Get<Picture>(), *places[i]->Child("Amount")->Get<Label>());
  }
}

void StepReward::Show(const NewEventStep& step) {
  gifts = GiftsOf(step);
  bool isSingle = gifts.size() == 1;
  chest->SetActive(IsChest());
  rewardImage->object->SetActive(isSingle);
  rewardAmount->object->SetActive(isSingle);
  if (isSingle) ShowGift(gifts[0], *rewardImage, *rewardAmount);
}

void StepReward::Open() {
  if (IsChest()) NewDailyEventChestPopover::Instance->ShowPopover(gifts, object->Position());
}
