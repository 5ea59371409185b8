// A bundle of gifts as the economy's data hold it.
#pragma once
#include "foundation/rewards/IInAppData.h"

// Each getter hands out the field of the same name, so code that knows only IInAppData reads what
// was loaded here.
class GiftBundle : public IInAppData {
 public:
  int Coin() const override { return coin; }
  int FreePlay() const override { return freePlay; }
  int HarvestHalfTime() const override { return harvestHalfTime; }
  int UnlimitedLife() const override { return unlimitedLife; }
  int SingleLife() const override { return singleLife; }
  bool RemoveAds() const override { return removeAds; }
  // A reference to the bundle's own list, so it mustn't outlive the bundle.
  const std::vector<BoosterAmountClass>& Boosters() const override { return boosters; }
  const std::vector<MenuplayBoosterAmountClass>& MenuPlayBoosters() const override { return menuplayBoosters; }

  // Zero stands for no such gift: PlainGifts drops amounts below 1.
  int coin = 0, freePlay = 0;
  int harvestHalfTime = 0;  // hours
  int unlimitedLife = 0;    // minutes
  int singleLife = 0;
  bool removeAds = false;
  std::vector<BoosterAmountClass> boosters;
  std::vector<MenuplayBoosterAmountClass> menuplayBoosters;  // of unlimited ones, minutes
};
