#include "liveops/gifts/GiftPopup.h"

#include "liveops/gifts/MapGift.h"

DESCRIBE(GiftPopup, giftObjects, rows, delayBetweenInOuts, coinsFirst)

void GiftPopup::ShowGifts() {
  gifts = gift ? gift->Due() : std::vector<GiftAmount>();
  for (auto& [kind, label] : giftObjects) label->object->SetActive(false);
  for (auto& one : gifts)
    if (auto* label = giftObjects.Find(one.type)) ShowGift(one, *label);
  HideEmpty(rows);
}

void GiftPopup::Earn() {
  if (gifts.empty()) return;
  Goods::Owe(gift->Name, gifts);
  gift->MarkAsGiven(gifts);
}

Routine GiftPopup::LetFly() {
  auto how = FromLabels(gift->Rule, giftObjects);
  how.pause = delayBetweenInOuts;
  how.coinsFirst = coinsFirst;
  co_await Goods::Give(gift->Name, std::move(how));
}
