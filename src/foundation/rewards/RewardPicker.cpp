/*
 * Shows a reward's picture and its amount or duration. SetRewardImage switches the duration addon
 * by kind, while SetAmountText goes by its caller's isUnlimited, so the two calls have to agree.
 */
#include "foundation/rewards/RewardPicker.h"

#include "foundation/rewards/GiftTypeExtensions.h"
#include "foundation/text/Currency.h"

DESCRIBE(RewardPicker, gifts, unlimitedAddon, amountText, particle, SetRewardImage, SetAmountText, EngageParticle)

void RewardPicker::SetRewardImage(GiftType kind) {
  // All go off first, so a kind without a picture doesn't leave the previous one showing.
  for (auto& [other, picture] : gifts) picture->SetActive(false);
  if (auto* picture = gifts.Find(kind)) (*picture)->SetActive(true);
  else Log::Error("{0} has no picture for {1}", object->Name, kind);
  unlimitedAddon->object->SetActive(IsUnlimited(kind));
}

void RewardPicker::SetAmountText(int amount, bool isUnlimited) {
  amountText->Text = isUnlimited ? "" : CurrencyText(amount);
  if (isUnlimited) unlimitedAddon->SetDurationText(amount);
}
