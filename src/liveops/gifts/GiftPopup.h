// The window of a gift that waits on the map.
#pragma once
#include "liveops/gifts/GivingPopup.h"

class MapGift;

class GiftPopup : public GivingPopup {
 public:
  Ref<MapGift> gift;              // set before it opens
  GiftLabels giftObjects;         // where each kind has its place; others come without a flight
  std::vector<Ref<Object>> rows;  // of such places: those without a gift leave no gap
  float delayBetweenInOuts = 1;   // seconds
  bool coinsFirst = false;        // the others wait until these have landed

 private:
  void ShowGifts() override;
  void Earn() override;
  Routine LetFly() override;
  std::vector<GiftAmount> gifts;  // that it shows
};
