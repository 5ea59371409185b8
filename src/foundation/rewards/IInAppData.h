// A bundle of gifts, as packages, campaigns and prizes hold them.
#pragma once
#include "engine/Describe.h"
#include "foundation/rewards/GiftType.h"

// A row has to name a tool before it is converted, since ToGiftType throws for the default None.
struct BoosterAmountClass {
  Boosters booster = Boosters::None;
  int amount = 0;
};
// Keeps the field names of BoosterAmountClass, so that templates can handle both kinds of rows.
struct MenuplayBoosterAmountClass {
  SpecialBallType booster = SpecialBallType::Blank;
  int amount = 0;
};

class IInAppData {
 public:
  virtual ~IInAppData() = default;
  virtual int Coin() const = 0;
  virtual int FreePlay() const = 0;
  virtual int HarvestHalfTime() const = 0;  // hours
  virtual int UnlimitedLife() const = 0;    // minutes
  virtual int SingleLife() const = 0;
  virtual bool RemoveAds() const = 0;
  // In this class and those derived from it, the name hides the enum Boosters.
  virtual const std::vector<BoosterAmountClass>& Boosters() const = 0;
  virtual const std::vector<MenuplayBoosterAmountClass>& MenuPlayBoosters() const = 0;
};
