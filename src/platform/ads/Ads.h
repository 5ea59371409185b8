// Ads that fill the screen, from whatever network pays best.
#pragma once
#include "engine/Decimal.h"
#include "engine/OrderedMap.h"
#include "engine/Service.h"

enum class AdUnit { Interstitial, AppOpen, Rewarded };

struct AdSettings {  // "ads" in the settings
  std::string Key;
  OrderedMap<AdUnit, std::string> Units;
};

struct AdRevenue {
  AdUnit unit = AdUnit::Interstitial;
  std::string unitId, network;
  std::string placement, networkPlacement;  // as the game calls it, and as the network does
  Decimal amount;                           // in US dollars
};

class Ads : public Entity {
 public:
  static inline Service<Ads> Instance;

  virtual Task<> Start() = 0;               // before anything else
  virtual bool Has(AdUnit unit) const = 0;  // not every build has each unit
  virtual void Load(AdUnit unit) = 0;
  virtual bool IsReady(AdUnit unit) const = 0;
  virtual void Show(AdUnit unit, std::string placement) = 0;
  virtual void SetMuted(bool isMuted) = 0;

  Event<void(AdUnit unit)> Loaded, Shown, Clicked, Closed;
  Event<void(AdUnit unit, std::string error)> LoadFailed, ShowFailed;
  Event<void(AdUnit unit)> RewardEarned;  // before it closes
  Event<void(AdRevenue revenue)> Paid;
};
