// Tells analytics and attribution of ads that fill the screen.
#include "ads/AdsManager.h"
#include "analytics/EventManager.h"

static Milestone MilestoneOf(const std::string& eventName) {
  if (eventName == "passive") return Milestone::InterstitialOnReturn;
  return eventName.starts_with("win") ? Milestone::InterstitialAfterWin : Milestone::InterstitialAfterLoss;
}
static auto reportShown = AdsManager::InterstitialShown.Always([](std::string eventName, int seconds) {
  EventManager::AnalyticsMonetization("interstitial", eventName, seconds);
  EventManager::AdjustEvent(MilestoneOf(eventName));
});

// Those on the way out of a finished level count as neither.
static auto reportPaid = AdsManager::InterstitialPaid.Always([](std::string_view eventName) {
  if (eventName == "win") EventManager::AdjustEvent(Milestone::InterstitialAfterWin);
  if (eventName == "failed") EventManager::AdjustEvent(Milestone::InterstitialAfterLoss);
});
