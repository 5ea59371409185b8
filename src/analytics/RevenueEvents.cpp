// Money that the game earns, by purchases and ads.
#include "analytics/AdjustSessionEventManager.h"
#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "engine/Log.h"
#include "platform/attribution/Attribution.h"
#include "platform/social/SocialEvents.h"

// Goes by way of the decimal text, which std::stod has to be able to read; it throws if there is
// no number.
static double Number(Decimal amount) { return std::stod(amount.ToText()); }

// As a decimal sum: cents don't get lost on the way.
static void CountRevenue(Decimal amount) {
  // The total is in US dollars, so callers have to convert before they count.
  auto& total = EventManager::TotalRevenue;
  total = float(Number(Decimal(double(total.Get())) + amount));
}

// The same dollar amount goes out under both names; the source tells purchases ("inapp") from ads
// ("ad").
static void SendCustomRevenueEvents(Decimal amount, const std::string& source) {
  for (auto* name : {"custom_revenue", "custom_revenue_D7"})
    EventManager::SendEvent(name, {{"currency", "USD"}, {"source", source}},
                            EventManager::DefaultParametersIntStringCopy(), {{"value", Number(amount)}});
}

// The two prices must not be mixed up. A purchase of 9.99 EUR with a usdPrice of 10.80 sends
// "purchase" with 9.99 and EUR, while the total and the custom revenue events get 10.80.
void EventManager::AnalyticsEcommercePurchase(std::string itemId, Decimal price, std::string currency,
                                              Decimal usdPrice) {
  CountRevenue(usdPrice);
  SendEvent("purchase", {{"item_id", itemId}, {"currency", currency}}, DefaultParametersIntStringCopy(),
            {{"price", Number(price)}});
  SendCustomRevenueEvents(usdPrice, "inapp");
}

void EventManager::AdRevenueEvent(std::string networkName, std::string adFormat, Decimal revenue,
                                  std::string networkPlacement, std::string adUnit) {
  Texts texts{{"ad_platform", "AppLovin"},
              {"ad_source", networkName},
              {"ad_format", adFormat},
              {"currency", "USD"},
              {"networkPlacement", networkPlacement},
              {"ad_unit_name", adUnit}};
  Reals value{{"value", Number(revenue)}};
  // Both impressions carry the same texts and value; the custom one has the default parameters as
  // well.
  SendEvent("ad_impression", texts, {}, value);
  SendEvent("custom_ad_impression", texts, DefaultParametersIntStringCopy(), value);
  SendCustomRevenueEvents(revenue, "ad");
  CountRevenue(revenue);
}

void EventManager::AnalyticsMonetization(std::string adType, std::string eventType, int timeLag) {
  Reals reals;
  // A lag below 1 is left out of the event, so a caller without one passes 0.
  if (timeLag >= 1) reals.emplace_back("Timelag", timeLag);
  SendEvent("EventMonetization", {{"ParameterAdType", adType}, {"ParameterEventType", eventType}},
            DefaultParametersIntStringCopy({{"LevelPlayAttempt", LevelAnalytics::CurrentLevel.Ask().PlayAttempt}}),
            reals);
}

void EventManager::OnInterstititalShownEvent(std::string eventName) {
  SendEvent("AdsShow_Total", {{"ParameterEventType", eventName}}, DefaultParametersIntStringCopy());
}
void EventManager::RewardedVideoShow(std::string sourceCode) {
  SendEvent("rewarded_show", {{"VideoType", sourceCode}}, DefaultParametersIntStringCopy());
}
void EventManager::AdjustAdId(std::string adId) { SendEvent("AdjustAdID", {{"adID", adId}}); }

bool EventManager::TrySendArpuD1Event() {
  static constexpr Stored<int> isSent{"ARPU_D1_1USDEventSent"};
  bool isTooLate = AdjustSessionEventManager::SinceFirstSession() >= TimeSpan::Days(2);
  if (isSent == 1 || TotalRevenue < 1 || isTooLate) return false;
  // Stored before anything is sent, so that a repeated call finds it and the event can't go out
  // twice.
  isSent = 1;
  SendEvent("ARPU_D1_1USD", {}, {}, {{"totalRevenue", double(TotalRevenue)}});
  AdjustEvent(Milestone::Revenue);
  return true;
}

// Passes the purchase on to attribution and the social network, in the currency given. It doesn't
// add to TotalRevenue; AnalyticsEcommercePurchase does that.
void EventManager::AddAdjustEvent(std::string eventToken, Decimal price, std::string currency) {
  Log::Info("Inapp Adjust Event isoCurrenyCode: {0} localizedPriceString: {1}", currency, price.ToText());
  Attribution::Instance->TrackPurchase(eventToken, price, currency);
  SocialEvents::Instance->SendPurchase(price, currency);
}
