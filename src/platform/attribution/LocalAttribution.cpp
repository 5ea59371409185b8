#include "platform/StandIn.h"
#include "platform/ads/Ads.h"
#include "platform/attribution/Attribution.h"

// Keeps what was tracked: LocalAttribution.Counts.tx9c2k, by token.
class LocalAttribution : public Attribution, public StandIn {
 public:
  LocalAttribution() : StandIn("attribution") { Recall(this); }
  ~LocalAttribution() override { Remember(this); }

  void Track(std::string token) override {
    ++Counts[token];
    Remember(this);
  }
  void TrackPurchase(std::string token, Decimal price, std::string currency) override {
    Purchases[token] = price.ToText() + " " + currency;
    Track(token);
  }
  void TrackAd(std::string source, const AdRevenue& revenue) override {
    ++Ads[source + " " + revenue.placement];
    Remember(this);
  }

 private:
  OrderedMap<std::string, int> Counts, Ads;        // by token; by source and placement
  OrderedMap<std::string, std::string> Purchases;  // what was paid last, by token
};
DESCRIBE(LocalAttribution, Counts, Ads, Purchases)
