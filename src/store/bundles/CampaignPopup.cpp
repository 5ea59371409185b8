// The window of the bundle that is offered: its hero, what is in it, and what it costs.
#include "ads/AdsManager.h"
#include "app/buttons/ButtonListeners.h"
#include "app/popups/PopupEnums.h"
#include "foundation/rewards/AwardExtensions.h"
#include "store/bundles/CampaignsManager.h"
#include "store/catalogue/BoosterEnums.h"
#include "store/catalogue/Prices.h"
#include "store/purchase/PurchaserManager.h"

// Fills the bundle's window each time it is shown. OnShown fetches the current campaign and keeps
// it in a field that the three Show methods read, so it has to be set before they run. Pictures
// and gifts are set once for each opening, while ShowPrice is also registered with PricesChanged
// and runs again whenever that is raised.
class CampaignPopup : public PopupEnums {
 public:
  Ref<Label> head, discount, newPrice, oldPrice;
  Ref<Frame> strike;                         // through the old price
  Ref<Object> heroes, feasts;                // pictures with a CampaignHeroAndDayPrefs
  Ref<Object> giftsWithCoins, giftsWithout;  // what stands beside the hero
  Ref<Object> fewGifts, manyGifts;           // up to four, or more
  Ref<ButtonListeners> GreenBuyButton;
  Ref<Object> removeAdsIcon;

 private:
  void OnShown() override;
  void ShowPictures();
  void ShowGifts();
  void ShowPrice();
  const Campaign* campaign = nullptr;
};
DESCRIBE(CampaignPopup, head, discount, newPrice, oldPrice, strike, heroes, feasts, giftsWithCoins, giftsWithout,
         fewGifts, manyGifts, GreenBuyButton, removeAdsIcon)

void CampaignPopup::OnShown() {
  campaign = CampaignsManager::Instance->CurrentCampaign();
  if (!campaign) return;
  ShowPictures();
  ShowGifts();
  ShowPrice();
  PurchaserManager::PricesChanged.Add(this, &CampaignPopup::ShowPrice);
}

void CampaignPopup::ShowPictures() {
  using Prefs = CampaignHeroAndDayPrefs;
  auto hero = Prefs::ShowOnly(heroes, CampaignsManager::Hero(), SpecialDaysEnum::Blank);
  // If no picture belongs to this hero, the heading keeps the key it had.
  if (hero) head->Key = hero->headline;
  bool isFeast = bool(Prefs::ShowOnly(feasts, Heroes::Blank, CampaignsManager::SpecialDay()));
  // A day without a picture of its own falls back to the one that is Blank in both hero and feast.
  if (!isFeast) Prefs::ShowOnly(feasts, Heroes::Blank, SpecialDaysEnum::Blank);
  giftsWithCoins->SetActive(campaign->Coin() > 0);
  giftsWithout->SetActive(campaign->Coin() <= 0);
}

void CampaignPopup::ShowGifts() {
  auto gifts = GetGiftAmounts(campaign);
  bool areMany = gifts.size() > 4;
  fewGifts->SetActive(!areMany);
  manyGifts->SetActive(areMany);
  BoosterEnums::ShowAll(areMany ? manyGifts : fewGifts, gifts);
  removeAdsIcon->SetActive(campaign->RemoveAds() && AdsManager::DoesPlayerSeeAds());
}

void CampaignPopup::ShowPrice() {
  auto* product = Products::Find(campaign->currentCampaign);
  auto price = PriceOf(product->id);
  // A discount of 100 would make the divisor below zero; with 99 at most it stays at least 1.
  int percent = std::clamp(campaign->discountPercentage, 0, 99);
  newPrice->Text = ToPriceString(price);
  // Works the full price back from the reduced one: 5.00 at 60% off gives 5.00 * 100 / 40 = 12.50.
  oldPrice->Text = ToPriceString(price.amount * 100 / (100 - percent), price.currency);
  // Measured after the text is set, since the width changes with amount and currency.
  strike->Size.x = oldPrice->TextSize().x + 36;
  discount->Text = Format("-{0}%", percent);
  GreenBuyButton->buttonEnum = product->button;
  GreenBuyButton->ResetListener();
}
