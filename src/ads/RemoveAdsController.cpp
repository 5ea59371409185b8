/*
 * Decides after an ad or a level whether the offer to remove ads is due, and if so opens its popup
 * and waits for the outcome. Both entry points read the remote rules anew and share IsDue for the
 * schedule, CanBeOffered for the player and Offer for the popup. The flag isUsingViewCountData
 * picks which of the two may offer anything.
 */
#include "ads/RemoveAdsController.h"

#include "analytics/LevelAnalytics.h"
#include "app/popups/WindowManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/VersionedData.h"

struct RemoveAdsViewCountData {
  std::vector<int> adViewCountList;  // after so many ads
  int repeatAdsCount = 0;            // and then after every so many; 0: never again
  bool isUsingViewCountData = false;
};
struct RemoveAdsLevelData {
  std::vector<int> levelCountList;
  int repeatLevelCount = 0;
};
struct RemoveAdsData {
  ::RemoveAdsViewCountData RemoveAdsViewCountData;
  ::RemoveAdsLevelData RemoveAdsLevelData;
};
DESCRIBE(RemoveAdsViewCountData, adViewCountList, repeatAdsCount, isUsingViewCountData)
DESCRIBE(RemoveAdsLevelData, levelCountList, repeatLevelCount)
DESCRIBE(RemoveAdsData, RemoveAdsViewCountData, RemoveAdsLevelData)
DESCRIBE(VersionedData<RemoveAdsData>, data, version)

static RemoveAdsData Rules() { return VersionedData<RemoveAdsData>::LoadFromRemoteConfigIfNewer("RemoveAdsData"); }

// Up to the highest listed value only the listed ones are due, beyond it every repeat-th. With {3,
// 8} and 5, that is 3, 8, 13, 18 and so on, but not 5. The empty list must return first, because
// max needs an element, and the test for 0 keeps the remainder from dividing by zero.
static bool IsDue(const std::vector<int>& listed, int repeat, int value) {
  if (listed.empty()) return false;
  int beyond = value - std::ranges::max(listed);
  if (beyond <= 0) return std::ranges::count(listed, value) > 0;
  return repeat != 0 && beyond % repeat == 0;
}

static bool CanBeOffered() {
  int segment = LevelAnalytics::CurrentSegmentID.Ask();
  return !StaticPlayerPref::RemoveAdsActive() && segment != 5 && segment != 6;
}

static Task<> Offer() {
  auto& windows = *WindowManager::Instance;
  co_await windows.OpenWindow(windows.removeAdsPopup, WindowOpenOrders::TopPriority);
  while (RemoveAdsController::IsPurchaseToClaim.Ask()) co_await NextFrame();
}

Task<> RemoveAdsController::OfferAfterAd() {
  auto rules = Rules().RemoveAdsViewCountData;
  if (!rules.isUsingViewCountData || !CanBeOffered()) co_return;
  auto isDueAfter = [&](int ads) { return IsDue(rules.adViewCountList, rules.repeatAdsCount, ads); };
  int ads = StaticPlayerPref::InterstitialAdCount();
  // The one before may have greeted the player on the map, where nothing is offered.
  bool isMissed = !StaticPlayerPref::IsRemoveAdsShown() && isDueAfter(ads - 1);
  // If the third ad was due but brought no offer, the fourth makes up for it: isDueAfter(3) holds
  // and the stored flag is still false.
  bool isOffered = isDueAfter(ads) || isMissed;
  // Stored for a no as well, so that the next call knows about this ad and not about an older
  // offer.
  StaticPlayerPref::SetIsRemoveAdsShown(isOffered);
  if (isOffered) co_await Offer();
}

Task<> RemoveAdsController::OfferAfterLevel() {
  auto rules = Rules();
  auto& levels = rules.RemoveAdsLevelData;
  bool isOffered = !rules.RemoveAdsViewCountData.isUsingViewCountData && CanBeOffered() &&
                   IsDue(levels.levelCountList, levels.repeatLevelCount, StaticPlayerPref::CurrentLevel());
  if (isOffered) co_await Offer();
}
