// Gifts as players see them: each as the picture of its kind, and how many there are or for how long.
#pragma once
#include "app/scenes/ImageLabel.h"
#include "foundation/rewards/GiftAmount.h"

std::string AmountOf(GiftAmount gift);  // "250", "3 hrs", or "1h 30m" of what is unlimited as long
void ShowGift(GiftAmount gift, Picture& picture, Label& amount);
void ShowGift(GiftAmount gift, Ref<ImageLabel> place);

using GiftLabels = OrderedMap<GiftType, Ref<ImageLabel>>;  // the place of each kind
// Each in the next one of these places. Those that are left over are hidden.
GiftLabels ShowEach(const std::vector<GiftAmount>& gifts, const std::vector<Ref<ImageLabel>>& places);
