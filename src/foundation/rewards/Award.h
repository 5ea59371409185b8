// A bundle of gifts in the economy's data, for a video watched or a wheel turned.
#pragma once
#include "foundation/rewards/IInAppData.h"

class Award : public IInAppData {
 public:
  Award() = default;
  Award(std::string label, bool hideProperties, bool hideGeneric, bool hideInApp, std::string genericLabel)
      : label(std::move(label)),
        genericLabel(std::move(genericLabel)),
        HideProperties(hideProperties),
        HideGeneric(hideGeneric),
        HideInApp(hideInApp) {}

  int Coin() const override { return coin; }
  int FreePlay() const override { return freePlay; }
  int HarvestHalfTime() const override { return harvestHalfTime; }
  int UnlimitedLife() const override { return unlimitedLife; }
  int SingleLife() const override { return singleLife; }
  bool RemoveAds() const override { return removeAds; }
  const std::vector<BoosterAmountClass>& Boosters() const override { return boosters; }
  const std::vector<MenuplayBoosterAmountClass>& MenuPlayBoosters() const override { return menuplayBoosters; }

  std::string label, InAppName;
  int coin = 0, freePlay = 0, harvestHalfTime = 0, unlimitedLife = 0, singleLife = 0;
  bool removeAds = false;
  std::vector<BoosterAmountClass> boosters;
  std::vector<MenuplayBoosterAmountClass> menuplayBoosters;

  // How the designers' editor shows it; the game reads none of these.
  std::string labelName, newLabel, genericLabel;
  bool HideProperties = true, HideGeneric = true, HideInApp = false;
};
