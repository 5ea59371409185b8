// Tells analytics and attribution of ads that fill the screen.
#include "ads/AdsManager.h"
#include "analytics/EventManager.h"

static auto reportShown = AdsManager::InterstitialShown.Always([](std::string eventName, int seconds) {
  EventManager::AnalyticsMonetization("interstitial", eventName, seconds);
  EventManager::AdjustEvent(eventName == "passive"         ? Milestone::InterstitialOnReturn
                            : eventName.starts_with("win") ? Milestone::InterstitialAfterWin
                                                           : Milestone::InterstitialAfterLoss);
});

// Those on the way out of a finished level count as neither.
static auto reportPaid = AdsManager::InterstitialPaid.Always([](std::string eventName) {
  if (eventName == "win") EventManager::AdjustEvent(Milestone::InterstitialAfterWin);
  if (eventName == "failed") EventManager::AdjustEvent(Milestone::InterstitialAfterLoss);
});
