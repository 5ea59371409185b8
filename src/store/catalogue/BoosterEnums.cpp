#include "store/catalogue/BoosterEnums.h"

#include "foundation/rewards/GiftTypeExtensions.h"
#include "foundation/text/Currency.h"
#include "foundation/text/TimeLimitedAddon.h"

DESCRIBE(BoosterEnums, boosterType, icon, countText)

void BoosterEnums::Show(GiftAmount gift) {
  if (icon) icon->Sprite = ToIcon(gift.type);
  countText->Text = IsUnlimited(gift.type) ? TimeLimitedAddon::GetDurationText(gift.amount) : CurrencyText(gift.amount);
  if (icon) icon->object->SetActive(true);
  countText->object->SetActive(true);
  object->SetActive(true);
}

Ref<BoosterEnums> BoosterEnums::Find(Ref<Object> below, GiftType kind) {
  auto place = IsUnlimitedBooster(kind) ? UnlimitedToLimited(kind) : kind;
  for (auto& view : below->GetAllInChildren<BoosterEnums>())
    if (view->boosterType == place) return view;
  return {};
}

void BoosterEnums::ShowAll(Ref<Object> below, const std::vector<GiftAmount>& gifts) {
  for (auto& view : below->GetAllInChildren<BoosterEnums>()) view->object->SetActive(false);
  for (auto& gift : gifts)
    if (auto view = Find(below, gift.type)) view->Show(gift);
}
