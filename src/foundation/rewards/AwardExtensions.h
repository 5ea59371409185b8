// Bundles of gifts as lists of kinds and amounts: what reward screens show and grant, in their order.
#pragma once
#include "foundation/rewards/GiftAmount.h"
#include "foundation/rewards/IInAppData.h"

// Free plays, single lives and the end of ads aren't in it: who grants these reads them from the bundle.
std::vector<GiftAmount> GetGiftAmounts(const IInAppData* inAppData);
GiftAmount GetFirstGiftAmountOrDefault(const IInAppData* inAppData);  // none: GiftType::None

// One for each row, whatever its amount.
std::vector<GiftAmount> GetBoosterAmounts(const std::vector<BoosterAmountClass>& boosters);
std::vector<GiftAmount> GetBoosterAmounts(const std::vector<MenuplayBoosterAmountClass>& boosters);
