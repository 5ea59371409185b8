// Shows one reward: the object that pictures its kind, and its amount or how long it lasts. Nothing uses it today.
#pragma once
#include "engine/Text.h"
#include "foundation/rewards/GiftType.h"
#include "foundation/text/TimeLimitedAddon.h"

class RewardPicker : public Component {
 public:
  void SetRewardImage(GiftType kind);
  void SetAmountText(int amount, bool isUnlimited);  // unlimited: in minutes
  void EngageParticle() { particle->SetActive(true); }

 private:
  OrderedMap<GiftType, Ref<Object>> gifts;
  Ref<TimeLimitedAddon> unlimitedAddon;
  Ref<Label> amountText;
  Ref<Object> particle;
};
