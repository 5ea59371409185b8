// The window of a gift that waits on the map.
#pragma once
#include "liveops/gifts/GivingPopup.h"

class MapGift;

class GiftPopup : public GivingPopup {
 public:
  Ref<MapGift> gift;              // set before it opens
  GiftLabels giftObjects;         // of kinds that have a place of their own
  Ref<Object> others;             // has places for all else; without it they come without a flight
  Template otherGift;             // such a place
  std::vector<Ref<Object>> rows;  // of places: those without a gift leave no gap
  float delayBetweenInOuts = 1;   // seconds
  bool coinsFirst = false;        // the others wait until these have landed

 private:
  void ShowGifts() override;
  void Earn() override;
  Routine LetFly() override;
  std::vector<GiftAmount> gifts;  // that it shows
  GiftLabels shown;
};
