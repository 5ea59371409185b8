/*
 * Looks up products in a table and joins them with the economy's rows that say what they hold. The
 * first digit in an id gives the family, and the family decides whether a product is a package, a
 * reward or the removal of ads. Contents goes through Row, which picks the list to search by
 * whether inApp is set.
 */
#include "store/catalogue/Products.h"

#include "app/buttons/Buttons.h"
#include "engine/Complete.h"
#include "engine/Content.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/rewards/AwardExtensions.h"

DESCRIBE(Product, id, button, inApp, campaign, tier, coinItems, analyticsName)

using AllProducts = Complete<std::vector<Product>, By<"inApp", Each<InAppEnum, InAppEnum::BLANK>>,
                             By<"campaign", Each<CampaignEnum, CampaignEnum::BLANK>>>;
static const Table<AllProducts> products{"store/Products.json"};

const std::vector<Product>& Products::All() { return *products; }

// Returns the first match, as a pointer into the table, or null. A default value such as BLANK
// matches the first product that leaves that member unset, so callers have to rule it out
// beforehand.
template <class T> static const Product* FindBy(T Product::*member, const T& value) {
  auto found = std::ranges::find(*products, value, member);
  return found == products->end() ? nullptr : &*found;
}
const Product* Products::Find(std::string_view id) { return FindBy(&Product::id, std::string(id)); }
const Product* Products::Find(InAppEnum pack) { return FindBy(&Product::inApp, pack); }
const Product* Products::Find(CampaignEnum bundle) { return FindBy(&Product::campaign, bundle); }
const Product* Products::Find(Buttons button) { return FindBy(&Product::button, button); }

ProductFamily Products::FamilyOf(std::string_view id) {
  constexpr std::string_view beginning = "tumbix_";
  // An id that ends right after the prefix has no character to read below.
  if (!id.starts_with(beginning) || id.size() == beginning.size()) return ProductFamily::None;
  int digit = id[beginning.size()] - '0';
  // In "tumbix_202_medium" the digit is 2, a BannerPack. 6 belongs to no family, and a letter
  // gives a number outside the list, so both end as None.
  bool isFamily = std::ranges::count(AllOf<ProductFamily>(), digit, &EnumEntry::value) > 0;
  return isFamily ? ProductFamily(digit) : ProductFamily::None;
}
ProductFamily Product::Family() const { return Products::FamilyOf(id); }

bool Product::IsPackage() const {
  auto family = Family();
  return family == ProductFamily::NormalPack || family == ProductFamily::BannerPack ||
         family == ProductFamily::CampaignBundle;
}

// Defined by what is left over, so an id without a family counts as a reward too, and buying it
// doesn't start the pause between bundles.
bool Product::IsReward() const { return !IsPackage() && Family() != ProductFamily::RemoveAds; }

// Of several rows of one kind the last one counts.
template <class Row, class Kind>
static const IInAppData* FindRow(const std::vector<Row>& rows, Kind Row::*member, Kind kind) {
  // The result points into the list that was passed and is valid only as long as that row is.
  const IInAppData* found = nullptr;
  for (auto& row : rows)
    if (row.*member == kind) found = &row;
  return found;
}

const IInAppData* Product::Row() const {
  auto& economy = *EditorClassInitializer::Instance;
  // A product with an inApp is looked up among the packs even if it has a campaign as well.
  return inApp == InAppEnum::BLANK ? FindRow(economy.CurrentCampaigns(), &Campaign::currentCampaign, campaign)
                                   : FindRow(economy.CurrentInApps(), &InApp::inApp, inApp);
}
const IInAppData* Product::Contents() const {
  auto* row = IsPackage() ? Row() : nullptr;
  // A row without gifts counts as none, so a caller that gets a pointer has at least one gift to
  // show.
  return row && !GetGiftAmounts(row).empty() ? row : nullptr;
}
