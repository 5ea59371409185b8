/*
 * Shows what a MapGift has due, and on the claim owes just that and marks it as given. ShowGifts
 * keeps the list, because Due can be empty once MarkAsGiven has run. The gift must be set before
 * the window opens.
 */
#include "liveops/gifts/GiftPopup.h"

#include "foundation/common/Objects.h"
#include "liveops/gifts/MapGift.h"

DESCRIBE(GiftPopup, giftObjects, others, otherGift, rows, delayBetweenInOuts, coinsFirst)

void GiftPopup::ShowGifts() {
  gifts = gift ? gift->Due() : std::vector<GiftAmount>();
  // Labels of an earlier opening are cleared first; ShowGift then fills those that are needed.
  for (auto& [kind, label] : giftObjects) label->object->SetActive(false);
  shown = {};
  std::vector<GiftAmount> rest;
  for (auto& one : gifts) {
    if (auto* label = giftObjects.Find(one.type)) ShowGift(one, shown[one.type] = *label);
    else rest.push_back(one);
  }
  if (others) {
    auto places = FillRow(others, otherGift, rest.size());
    for (std::size_t i = 0; i < rest.size(); ++i) ShowGift(rest[i], shown[rest[i].type] = places[i]->Get<ImageLabel>());
  }
  HideEmpty(rows);
}

void GiftPopup::Earn() {
  if (gifts.empty()) return;
  Goods::Owe(gift->Name, gifts);
  gift->MarkAsGiven(gifts);
}

Routine GiftPopup::LetFly() {
  auto how = FromLabels(gift->Rule, shown);
  how.pause = delayBetweenInOuts;
  how.coinsFirst = coinsFirst;
  co_await Goods::Give(gift->Name, std::move(how));
}
