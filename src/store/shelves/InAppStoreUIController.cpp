/*
 * Shows or hides the product that ends ads together with its icons, by asking AdsManager afresh
 * each time. It does so when enabled, after a purchase or a completed claim, and when the player
 * gets a new segment, so an open store keeps up.
 */
#include "store/shelves/InAppStoreUIController.h"

#include "ads/AdsManager.h"
#include "analytics/LevelAnalytics.h"
#include "store/claim/CampaignsClaimScreen.h"
#include "store/purchase/PurchaserManager.h"

DESCRIBE(InAppStoreUIController, RemoveAdsIconObjetcs, singleRemoveAdsInapp, ShowRemoveAdsIcons)

void InAppStoreUIController::ShowRemoveAdsIcons() {
  bool hasAds = AdsManager::DoesPlayerSeeAds();
  singleRemoveAdsInapp->SetActive(hasAds);
  for (auto& icon : RemoveAdsIconObjetcs) icon->SetActive(hasAds);
}
void InAppStoreUIController::OnEnabled() {
  ShowRemoveAdsIcons();
  CampaignsClaimScreen::OnClaimCompleted.Add(this, &InAppStoreUIController::ShowRemoveAdsIcons);
  PurchaserManager::OnPurchaseSuccess.Add(this, [this](const Receipt&, bool) { ShowRemoveAdsIcons(); });
  LevelAnalytics::OnPlayerGotNewSegment.Add(this, &InAppStoreUIController::ShowRemoveAdsIcons);
}
