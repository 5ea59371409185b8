/*
 * Checks the list of products and how prices are written, without buying anything. The tests go
 * through the whole catalogue or a table of cases, so a new product is covered as soon as it is
 * listed.
 */
#include "engine/Test.h"
#include "platform/store/AppStore.h"
#include "store/catalogue/Prices.h"
#include "store/catalogue/Products.h"

TEST(Products, HaveAPriceAndPackagesHoldSomething) {
  TestWorld world;
  // Has to be changed along with the catalogue.
  EXPECT_EQ(Products::All().size(), 53u);
  for (auto& product : Products::All()) {
    // Compares addresses: of two products with one id, Find can return only one, and the other
    // fails here.
    EXPECT_EQ(Products::Find(product.id), &product) << "twice: " << product.id;
    EXPECT_NE(product.Family(), ProductFamily::None) << product.id;
    EXPECT_GT(InAppProducts::GetProductPriceUSD(product.id), Decimal(0)) << product.id;
    EXPECT_EQ(product.IsPackage(), product.Contents() != nullptr) << product.id;
  }
}

TEST(Products, AreToldApartByTheirId) {
  const std::pair<const char*, ProductFamily> cases[] = {
      {"tumbix_101_small", ProductFamily::NormalPack},
      {"tumbix_7011_endless", ProductFamily::EndlessTreasure},
      {"tumbix_801_battlepass", ProductFamily::SeasonPass},
      {"tumbix_601_moon", ProductFamily::None},
      {"tumbix_", ProductFamily::None},
      {"801", ProductFamily::None},
  };
  for (auto& [id, family] : cases) EXPECT_EQ(Products::FamilyOf(id), family) << id;
}

TEST(Prices, ReadAsInTheirCountry) {
  TestWorld world;
  // A currency without a sign of its own keeps its code, and an unknown one also gets a space.
  const struct {
    const char *price, *currency, *text;
  } cases[] = {{"4.99", "USD", "$4.99"}, {"4.99", "EUR", "€4.99"},   {"4.99", "CHF", "CHF4.99"},
               {"5", "USD", "$5.00"},    {"500", "JPY", "￥500.00"}, {"4.99", "XYZ", "XYZ 4.99"}};
  for (auto& c : cases) EXPECT_EQ(ToPriceString(Decimal::FromText(c.price), c.currency), c.text);
}
