// What packages bring: what the economy says is in them. The end of ads comes with every purchase.
#include "ads/AdsManager.h"
#include "foundation/rewards/AwardExtensions.h"
#include "store/claim/Claims.h"

static void OweContents(const Receipt& receipt) {
  auto* product = Products::Find(receipt.productId);
  auto* contents = product ? product->Contents() : nullptr;
  if (!contents) return;
  receipt.Owe(GetGiftAmounts(contents));
  if (AdsManager::DoesPlayerSeeAds()) Claims::Instance->isAdsEndToTell = true;
}
static auto normalPacks = Bought(ProductFamily::NormalPack).Always(&OweContents);
static auto bannerPacks = Bought(ProductFamily::BannerPack).Always(&OweContents);
static auto bundles = Bought(ProductFamily::CampaignBundle).Always(&OweContents);
static auto removeAds = Bought(ProductFamily::RemoveAds).Always([](const Receipt& receipt) {
  auto* product = Products::Find(receipt.productId);
  auto* extras = product ? product->Row() : nullptr;  // there needn't be any
  receipt.Owe(extras ? GetGiftAmounts(extras) : std::vector<GiftAmount>());
  Claims::Instance->isAdsEndToTell = true;
});
