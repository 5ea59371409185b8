// Shows what a step of the daily event pays: the gift and its amount, or a chest if there are several. Pressed, the
// chest tells what is in it.
#pragma once
#include "engine/View.h"
#include "liveops/events/daily/DailyEventPlan.h"

class StepReward : public Component {
 public:
  void Show(const NewEventStep& step);
  void Open();  // tells what is in the chest
  bool IsChest() const { return gifts.size() > 1; }
  Ref<Object> Shown() const { return IsChest() ? chest : rewardImage->object; }

  static std::vector<GiftAmount> GiftsOf(const NewEventStep& step);  // without those of amount 0

 private:
  Ref<Picture> rewardImage;
  Ref<Label> rewardAmount;
  Ref<Object> chest;
  std::vector<GiftAmount> gifts;
};
