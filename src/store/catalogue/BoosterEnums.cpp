/*
 * Lays out the gifts of a package in two passes: first each fixed place takes the gift of its own
 * kind, then the rows share what is left. Places are reused between showings, so they are hidden
 * first and Show turns on each part again.
 */
#include "store/catalogue/BoosterEnums.h"

#include "foundation/common/Objects.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "foundation/text/Currency.h"
#include "foundation/text/TimeLimitedAddon.h"

DESCRIBE(BoosterEnums, boosterType, icon, countText)
DESCRIBE(BoosterRow, Place)

void BoosterEnums::Show(GiftAmount gift) {
  boosterType = gift.type;
  if (icon) icon->Sprite = ToIcon(gift.type);
  countText->Text = IsUnlimited(gift.type) ? TimeLimitedAddon::GetDurationText(gift.amount) : CurrencyText(gift.amount);
  // The claim window hides picture and text one by one when a gift flies off, so turning on the
  // card alone wouldn't bring them back.
  if (icon) icon->object->SetActive(true);
  countText->object->SetActive(true);
  object->SetActive(true);
}

Ref<BoosterEnums> BoosterEnums::Find(Ref<Object> below, GiftType kind) {
  for (auto& view : below->GetAllInChildren<BoosterEnums>())
    if (view->boosterType == kind && view->object->IsActive()) return view;
  return {};
}

void BoosterEnums::ShowAll(Ref<Object> below, const std::vector<GiftAmount>& gifts) {
  auto others = gifts;
  for (auto& view : below->GetAllInChildren<BoosterEnums>()) {
    view->object->SetActive(false);
    // Places inside a row are only hidden here; the second pass fills them.
    if (view->object->Parent()->Get<BoosterRow>()) continue;
    auto gift = std::ranges::find(others, view->boosterType, &GiftAmount::type);
    if (gift == others.end()) continue;
    view->Show(*gift);
    // A gift that has its place must not come again in a row. Of two gifts of one kind, the second
    // stays for another place.
    others.erase(gift);
  }
  // Taken only now, because erasing would have made the iterator invalid.
  auto next = others.begin();
  auto rows = below->GetAllInChildren<BoosterRow>();
  for (auto left = int(rows.size()); auto& row : rows) {
    // Rounds up over the rows still to fill: 5 gifts in 2 rows give (5 + 1) / 2 = 3, then 2.
    auto count = (others.end() - next + left - 1) / left;  // earlier rows have more
    --left;
    for (auto& place : FillRow(row->object, row->Place, std::size_t(count))) place->Get<BoosterEnums>()->Show(*next++);
  }
}
