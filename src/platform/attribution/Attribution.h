// Tells those who advertise the game which players their adverts have brought, and what these players are worth. What
// happened is named by a token of the service.
#pragma once
#include "engine/Decimal.h"
#include "engine/Service.h"

struct AdRevenue;

class Attribution : public Entity {
 public:
  static inline Service<Attribution> Instance;

  virtual void Track(std::string token) = 0;
  virtual void TrackPurchase(std::string token, Decimal price, std::string currency) = 0;
  virtual void TrackAd(std::string source, const AdRevenue& revenue) = 0;
};
