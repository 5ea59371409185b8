// The end of ads, as a product and as a mark on all others: shown while the player sees ads.
#include "ads/AdsManager.h"
#include "analytics/LevelAnalytics.h"
#include "store/claim/CampaignsClaimScreen.h"
#include "store/purchase/PurchaserManager.h"

class InAppStoreUIController : public Component {
 public:
  std::vector<Ref<Object>> RemoveAdsIconObjetcs;
  Ref<Object> singleRemoveAdsInapp;

  void ShowRemoveAdsIcons() {
    bool hasAds = AdsManager::DoesPlayerSeeAds();
    singleRemoveAdsInapp->SetActive(hasAds);
    for (auto& icon : RemoveAdsIconObjetcs) icon->SetActive(hasAds);
  }

 private:
  void OnEnabled() override {
    ShowRemoveAdsIcons();
    CampaignsClaimScreen::OnClaimCompleted.Add(this, &InAppStoreUIController::ShowRemoveAdsIcons);
    PurchaserManager::OnPurchaseSuccess.Add(this, [this](const Receipt&, bool) { ShowRemoveAdsIcons(); });
    LevelAnalytics::OnPlayerGotNewSegment.Add(this, &InAppStoreUIController::ShowRemoveAdsIcons);
  }
};
DESCRIBE(InAppStoreUIController, RemoveAdsIconObjetcs, singleRemoveAdsInapp, ShowRemoveAdsIcons)
