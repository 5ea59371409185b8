/*
 * Listens for paid ads and hands each one to attribution and to EventManager, which adds it to the
 * player's revenue. Rewarded videos are also counted, and their placements are kept in a stored
 * list. The custom events later read both as conditions. Pausing, resuming and quitting check
 * whether the first dollar is due to be reported.
 */
#include "analytics/RevenueReports.h"

#include "analytics/EventManager.h"
#include "foundation/prefs/PrefHelper.h"
#include "platform/ads/Ads.h"
#include "platform/attribution/Attribution.h"

DESCRIBE(RevenueReports)

static constexpr auto placements = "CompletedRewardedVideoList";
static const Table<OrderedMap<std::string, std::string>> videoLabels{"analytics/VideoLabels.json"};

void RevenueReports::OnAwake() { Ads::Instance->Paid.Add(this, &RevenueReports::Report); }
void RevenueReports::OnPause(bool) { EventManager::TrySendArpuD1Event(); }
void RevenueReports::OnQuit() { EventManager::TrySendArpuD1Event(); }

int RevenueReports::KindsOfVideos() { return int(PrefHelper::GetAllValues(placements).size()); }

void RevenueReports::Report(const AdRevenue& revenue) {
  bool isVideo = revenue.unit == AdUnit::Rewarded;
  Attribution::Instance->TrackAd("applovin_max_sdk", revenue);
  EventManager::AdjustEvent(isVideo ? Milestone::RewardedRevenue : Milestone::InterstitialRevenue);
  // Whatever is neither rewarded nor an app open ad is called "interstitial". The milestone above
  // is coarser: app open ads share that of the interstitials.
  auto* format = isVideo ? "rewarded" : revenue.unit == AdUnit::AppOpen ? "appOpen" : "interstitial";
  EventManager::AdRevenueEvent(revenue.network, format, revenue.amount, revenue.networkPlacement, revenue.unitId);
  if (isVideo) ReportVideo(revenue);
}

void RevenueReports::ReportVideo(const AdRevenue& revenue) {
  auto* label = videoLabels->Find(revenue.placement);
  // A placement without a label is reported by its raw name.
  EventManager::AnalyticsMonetization("rewarded", label ? *label : revenue.placement, 0);
  CompletedRewardedVideo = CompletedRewardedVideo + 1;
  auto seen = PrefHelper::GetAllValues(placements);
  // Stores a placement just once, because KindsOfVideos takes the length of this list as the
  // number of different ones.
  if (std::ranges::count(seen, revenue.placement) == 0)
    PrefHelper::SaveValueToPlayerPrefs(revenue.placement, placements);
}
