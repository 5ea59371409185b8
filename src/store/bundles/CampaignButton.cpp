// The bundle's button beside the road, with the picture of the feast or of the hero.
#include "map/RoadButtons.h"
#include "store/bundles/CampaignsManager.h"

class CampaignButton : public SlowBehaviour, public IRoadFeature {
 public:
  bool IsBesideRoad() const override {
    auto manager = CampaignsManager::Instance;
    return manager && manager->IsOffered();
  }
  Ref<Object> pictures;  // each has a CampaignHeroAndDayPrefs
  Ref<Label> discount;

 private:
  void OnEnabled() override { Show(); }
  void SlowUpdate() override { Show(); }
  void Show() {
    auto* campaign = CampaignsManager::Instance->CurrentCampaign();
    if (!campaign) return;
    discount->Text = Format("-{0}%", campaign->discountPercentage);
    using Prefs = CampaignHeroAndDayPrefs;
    bool isFeast = bool(Prefs::ShowOnly(pictures, Heroes::Blank, CampaignsManager::SpecialDay()));
    if (!isFeast) Prefs::ShowOnly(pictures, CampaignsManager::Hero(), SpecialDaysEnum::Blank);
  }
};
DESCRIBE(CampaignButton, pictures, discount)
