/*
 * Arranges the store's cards: prices for all, and for packages also contents, shelf and
 * visibility. SetInAppVariables redoes the whole from the stored buyer tier when the store is
 * enabled, when prices or the economy change, and after a purchase. Enabling also undoes
 * OpenMoreDeals.
 */
#include "store/shelves/InAppStoreManager.h"

#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "store/catalogue/Products.h"
#include "store/purchase/PurchaserManager.h"
#include "store/shelves/InappEnums.h"

DESCRIBE(InAppStoreManager, ShowsAll, GiftsInLine, Packs, MorePacks, SetInAppVariables, OpenMoreDeals)

void InAppStoreManager::OnAwake() { cards = object->GetAllInChildren<InappEnums>(); }

void InAppStoreManager::OnEnabled() {
  isOpenWide = ShowsAll;
  SetInAppVariables();
  EditorClassInitializer::EconomyChanged.Add(this, &InAppStoreManager::SetInAppVariables);
  PurchaserManager::PricesChanged.Add(this, &InAppStoreManager::SetInAppVariables);
  PurchaserManager::OnPurchaseSuccess.Add(this, [this](const Receipt&, bool) { SetInAppVariables(); });
}

void InAppStoreManager::OpenMoreDeals() {
  isOpenWide = true;
  SetInAppVariables();
}

static bool IsBanner(const InappEnums& card) { return card.Sold().Family() == ProductFamily::BannerPack; }

// Two sizes of each kind: those next to what the player has bought.
static bool Suits(const InappEnums& card, int buyer) {
  // Sizes count from the smallest of the card's own kind, so the enum must list them in ascending
  // order. Tier 2 suits sizes 2 and 3, and tier 9 is clamped to 4 and suits 4 and 5.
  int size = int(card.inappType) - int(IsBanner(card) ? InAppEnum::BANNER_SMALL : InAppEnum::NORMAL_SMALL);
  int first = std::clamp(buyer, 0, 4);
  return size == first || size == first + 1;
}

bool InAppStoreManager::IsOffered(const InappEnums& card, int buyer) const {
  bool isStarterPack = card.inappType == InAppEnum::BANNER_SMALL;
  // Matters when the store is open wide, as Suits already drops size 0 from tier 1 on.
  if (isStarterPack && buyer > 0) return false;
  return isOpenWide || Suits(card, buyer);
}

void InAppStoreManager::SetInAppVariables() {
  int buyer = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::buyer);
  MorePacks->SetActive(isOpenWide);
  for (auto& card : cards) {
    card->ShowPrice();
    if (!card->Sold().IsPackage()) continue;
    if (IsBanner(*card)) card->object->SetParent(Suits(*card, buyer) ? Packs : MorePacks, false);
    // ShowContents stands first because it also fills the card, even one that then stays hidden.
    card->object->SetActive(card->ShowContents(GiftsInLine) && IsOffered(*card, buyer));
  }
}
