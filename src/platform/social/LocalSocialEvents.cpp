/*
 * Notes what would be told to the network: events as a count for each name, purchases as a list of
 * texts, remembered after each call.
 */
#include "platform/StandIn.h"
#include "platform/social/SocialEvents.h"

class LocalSocialEvents : public SocialEvents, public StandIn {
 public:
  LocalSocialEvents() : StandIn("social") { Recall(this); }
  ~LocalSocialEvents() override { Remember(this); }

  void Send(std::string event) override {
    ++Counts[event];
    Remember(this);
  }
  void SendPurchase(Decimal price, std::string currency) override {
    // A price of 4.99 in dollars becomes "4.99 USD".
    Purchases.push_back(price.ToText() + " " + currency);
    Remember(this);
  }

 private:
  OrderedMap<std::string, int> Counts;
  std::vector<std::string> Purchases;
};
DESCRIBE(LocalSocialEvents, Counts, Purchases)
