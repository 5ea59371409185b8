// What products cost. The device's store says it in the player's own money once it can be reached; until then prices
// are those in US dollars.
#pragma once
#include "engine/Decimal.h"

class InAppProducts {
 public:
  static Decimal GetProductPriceUSD(const std::string& productId);  // 0 if it has none, with an error in the log
};

struct Price {
  Decimal amount;
  std::string currency;  // its ISO code
};
Price PriceOf(const std::string& productId);

// "$4.99", "CHF4.99", or "XYZ 4.99" if the currency isn't known.
std::string ToPriceString(Decimal price, const std::string& currency);
inline std::string ToPriceString(const Price& price) { return ToPriceString(price.amount, price.currency); }
