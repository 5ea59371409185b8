// What packages bring: what the economy says is in them. The end of ads comes with every purchase.
#include "foundation/rewards/AwardExtensions.h"
#include "store/purchase/Receipt.h"

static void OweContents(const Receipt& receipt) {
  auto* product = Products::Find(receipt.productId);
  if (auto* contents = product ? product->Contents() : nullptr) receipt.Owe(GetGiftAmounts(contents));
}
static auto normalPacks = Bought(ProductFamily::NormalPack).Always(&OweContents);
static auto bannerPacks = Bought(ProductFamily::BannerPack).Always(&OweContents);
static auto bundles = Bought(ProductFamily::CampaignBundle).Always(&OweContents);
static auto removeAds = Bought(ProductFamily::RemoveAds).Always([](const Receipt& receipt) { receipt.Owe({}); });
