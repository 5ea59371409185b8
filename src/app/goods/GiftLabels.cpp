/*
 * Turns gifts into a picture and a text, for one place or a row of them. ShowEach goes through the
 * places and leaves each to ShowGift.
 */
#include "app/goods/GiftLabels.h"

#include "foundation/rewards/GiftTypeExtensions.h"
#include "foundation/rewards/IconsPlaceholder.h"
#include "foundation/text/TimeLimitedAddon.h"

std::string AmountOf(GiftAmount gift) {
  return IsUnlimited(gift.type) ? TimeLimitedAddon::GetDurationText(gift.amount) : ToGiftAmountString(gift);
}

void ShowGift(GiftAmount gift, Picture& picture, Label& amount) {
  auto* icon = IconsPlaceholder::Instance->Find(gift.type);
  // A kind without an icon gets the general gift picture.
  picture.Sprite = icon ? *icon : Sprite("icon_gift");
  amount.Text = AmountOf(gift);
}

void ShowGift(GiftAmount gift, Ref<ImageLabel> place) {
  place->object->SetActive(true);  // a place that was never shown finds its parts now
  place->Show();
  ShowGift(gift, *place->image, *place->label);
}

GiftLabels ShowEach(const std::vector<GiftAmount>& gifts, const std::vector<Ref<ImageLabel>>& places) {
  GiftLabels shown;
  // Gifts beyond the last place aren't shown.
  for (std::size_t i = 0; i < places.size(); ++i) {
    places[i]->object->SetActive(i < gifts.size());
    if (i >= gifts.size()) continue;
    ShowGift(gifts[i], places[i]);
    // If a kind comes twice, the later place is the one remembered.
    shown[gifts[i].type] = places[i];
  }
  return shown;
}
