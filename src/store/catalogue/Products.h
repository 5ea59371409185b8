// What the game sells for money. The device's store knows each product by its id, such as "tumbix_202_medium", whose
// first digit is its family. Cards of packages show what they hold, or aren't there:
//
//   auto* product = Products::Find("tumbix_202_medium");
//   if (auto* contents = product->Contents()) Show(GetGiftAmounts(contents));
#pragma once
#include "foundation/remote/Campaign.h"
#include "foundation/remote/InApp.h"

enum class Buttons;

enum class ProductFamily {
  None,
  NormalPack,
  BannerPack,
  CampaignBundle,
  PiggyBank,
  RemoveAds,
  EndlessTreasure = 7,
  SeasonPass,
};

struct Product {
  std::string id;
  Buttons button{};                             // buys it; none: its feature calls PurchaserManager::BuyConsumable
  InAppEnum inApp = InAppEnum::BLANK;           // the economy's row that says what a pack holds
  CampaignEnum campaign = CampaignEnum::BLANK;  // the same of a bundle
  int tier = 0;                                 // 1 to 5: the kind of buyer that it makes of the player, at least
  int coinItems = 1;                            // so many coins fly for it
  std::string analyticsName;                    // none: reports call it by its id

  ProductFamily Family() const;
  bool IsPackage() const;              // a pack or a bundle
  bool IsReward() const;               // of a season pass, a piggy bank or a treasure
  const IInAppData* Contents() const;  // of a package; none if the economy has no row for it, or an empty one
  const IInAppData* Row() const;       // the economy's, whatever is in it; none without one
};

class Products {
 public:
  static const std::vector<Product>& All();  // packs of a family from the smallest on
  static const Product* Find(std::string_view id);
  static const Product* Find(InAppEnum pack);
  static const Product* Find(CampaignEnum bundle);
  static const Product* Find(Buttons button);
  static ProductFamily FamilyOf(std::string_view id);
};
