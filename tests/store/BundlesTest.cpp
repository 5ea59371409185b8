/*
 * Checks which special offer a player gets by hour, feast, buyer tier and group, when it is
 * withheld, and what its window shows. The first two tests hand written dates to plain functions
 * and need no world. The others share a manager in a test world: they store the player's values,
 * let the manager work out its offer and read the result. The economy belongs to a global
 * instance, so a test alters a copy and hands it back as JSON.
 */
#include "engine/Storage.h"
#include "engine/Test.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "platform/store/AppStore.h"
#include "store/bundles/CampaignSchedule.h"
#include "store/bundles/CampaignsManager.h"
#include "store/purchase/PurchaserManager.h"

// The hours of A and B make one round, and the rounds follow each other from midnight. With 5 and
// 7 hours the second round begins at noon, so 13:00 is in A's turn, which ends at 17:00, while
// 05:30 is in B's first turn, which ends at 12:00.
TEST(BundleGroups, TakeTurnsByTheHour) {
  struct {
    int hoursOfA, hoursOfB;
    const char *now, *group, *end;
  } cases[]{
      {12, 12, "2026-06-24T14:20:00", "B", "2026-06-25T00:00:00"},
      {12, 12, "2026-06-24T11:59:59", "A", "2026-06-24T12:00:00"},
      {5, 7, "2026-06-24T13:00:00", "A", "2026-06-24T17:00:00"},
      {5, 7, "2026-06-24T05:30:00", "B", "2026-06-24T12:00:00"},
      {0, 0, "2026-06-24T13:00:00", "B", "2026-06-24T00:00:00"},  // over before it begins
  };
  for (auto& c : cases) {
    GameEconomyClass economy;
    economy.campaingGroupALifeTime = c.hoursOfA;
    economy.campaingGroupBLifeTime = c.hoursOfB;
    auto group = GetCampaignGroup(DateTime::FromText(c.now), economy);
    EXPECT_EQ(group.name, c.group) << c.now;
    EXPECT_EQ(group.end, DateTime::FromText(c.end)) << c.now;
  }
}

TEST(BundleFeasts, LastUntilTheirLastDay) {
  using enum SpecialDaysEnum;
  // Each feast has its first day and month, its last day and month, and whether it is on. New Year
  // ends in an earlier month than it begins, so it has to be found on both sides of the turn of
  // the year. Easter is off, which is why 5 April gives Blank although it lies between its days.
  const std::vector<SpecialDays> feasts{
      {Christmas, 15, 12, 26, 12, true}, {NewYear, 27, 12, 3, 1, true}, {Easter, 1, 4, 9, 4, false}};
  const std::pair<const char*, SpecialDaysEnum> cases[]{
      {"2026-12-14T23:59:59", Blank},   {"2026-12-15T00:00:00", Christmas}, {"2026-12-26T23:59:59", Christmas},
      {"2026-12-27T00:00:00", NewYear}, {"2027-01-03T23:00:00", NewYear},   {"2027-01-04T00:00:00", Blank},
      {"2027-04-05T12:00:00", Blank},
  };
  for (auto& [day, feast] : cases) EXPECT_EQ(GetSpecialDay(DateTime::FromText(day), feasts), feast) << day;
}

struct Bundles : testing::Test {
  TestWorld world;
  Ref<CampaignsManager> manager = world.Load<CampaignsManager>(R"({ "CampaignsManager": {} })");

  // The manager is passed nothing, so both values must be stored before it calculates. The answer
  // joins offer and hero, as in "CAMPAIGN_LARGEB Babies".
  std::string OfferTo(int buyer, const char* group) {
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::buyer, buyer);
    Storage::Set("campaignGroup", std::string(group));
    manager->CalculateCampaignTypeFromBuyerStatus();
    return NameOf(manager->campaignType) + " " + NameOf(CampaignsManager::Hero());
  }
};

// One manager goes through all rows in turn, so each row starts from what the one before left. The
// hero stays while the offer stays: buyers 3 and 6 both get CAMPAIGN_XLARGEB and FruitBag. Without
// a group there is no offer, whatever the tier stored.
TEST_F(Bundles, GrowWithWhatWasBoughtAndChangeTheirHero) {
  struct {
    int buyer;
    const char *group, *offer;
  } cases[]{
      {0, "", "BLANK Dog"},
      {0, "A", "CAMPAIGN_SMALLA Dog"},
      {0, "A", "CAMPAIGN_SMALLA Dog"},
      {2, "B", "CAMPAIGN_LARGEB Babies"},
      {3, "B", "CAMPAIGN_XLARGEB FruitBag"},
      {6, "B", "CAMPAIGN_XLARGEB FruitBag"},
      {5, "A", "CAMPAIGN_EXTRAA Ducks"},
      {1, "A", "CAMPAIGN_MEDIUMA Cows"},
      {1, "B", "CAMPAIGN_MEDIUMB Chickens"},
      {4, "B", "CAMPAIGN_XXLARGEB Dog"},
  };
  for (auto& c : cases) EXPECT_EQ(OfferTo(c.buyer, c.group), c.offer) << c.buyer << c.group;
}

TEST_F(Bundles, RestAfterPurchasesInTheStore) {
  const std::pair<const char*, bool> cases[]{{"tumbix_402_piggy", false},
                                             {"tumbix_501_removeads", true},
                                             {"tumbix_101_small", true},
                                             {"tumbix_302_small", true}};
  for (auto& [id, rests] : cases) {
    // A countdown left by the row before would let the next one pass without having started its
    // own.
    Storage::Delete("campaignPurchasedCountdown");
    PurchaserManager::OnPurchaseSuccess.Raise({id, "1"}, false);
    EXPECT_EQ(Storage::Exists("campaignPurchasedCountdown"), rests) << id;
  }
}

TEST_F(Bundles, AreNotSoldWithoutContents) {
  OfferTo(0, "A");
  // Without this the checks below could pass merely because there had never been an offer.
  EXPECT_TRUE(manager->CurrentCampaign());
  auto full = EditorClassInitializer::Instance->Economy();
  // Two ways to have nothing to sell: a row that is active but empty, and a full one that is
  // switched off. Each pass starts from the full economy, so the second fails for its switch
  // alone.
  for (bool isActive : {true, false}) {
    auto economy = full;
    auto& row = economy.conceptCampaigns[0].campaigns[0];
    row.campaingActive = isActive;
    if (isActive) row.coin = row.unlimitedLife = 0;
    EditorClassInitializer::Instance->TakeEconomy(ToJson(economy));
    EXPECT_FALSE(manager->CurrentCampaign()) << isActive;
  }
}

// Sells everything for 9.99 euros.
struct EuropeanStore : AppStore {
  // Answers for whatever id it is asked, so the test needn't know which product the window sells.
  std::optional<StoreProduct> Find(std::string_view) const override {
    StoreProduct product;
    product.price = Decimal(9.99);
    product.currency = "EUR";
    return product;
  }
  Task<> Connect() override { co_return; }
  Task<Purchase> Buy(std::string) override { co_return Purchase(); }
  void Acknowledge(std::string) override {}
  void Complete(std::string) override {}
  Task<std::vector<Purchase>> Restore() override { co_return std::vector<Purchase>(); }
};

TEST_F(Bundles, ShowWhatThePlayerPaysAndWhetherItEndsAds) {
  OfferTo(5, "B");
  world.Load(R"({ "use": "foundation/rewards/Icons" })");
  auto window = world.Load(R"({ "use": "store/bundles/Window" })");
  auto prices = [&] {
    return window->Child("Content/Buy/Button/Text")->Get<Label>()->Text + " " +
           window->Child("Content/Back_OldPrice/Price")->Get<Label>()->Text;
  };
  auto tellsOfAds = [&] { return window->Child("Content/Back_OldPrice/No ads")->IsActive(); };
  EXPECT_EQ(prices(), "$99.99 $199.98");
  EXPECT_FALSE(tellsOfAds());

  AppStore::Instance.Use(std::make_unique<EuropeanStore>());
  // The window was filled with the dollar price before the store was exchanged; this event makes
  // it read the price again. The old price is twice the new one: 9.99 gives 19.98.
  PurchaserManager::PricesChanged.Raise();
  EXPECT_EQ(prices(), "€9.99 €19.98");

  world.Load(R"({ "AdsManager": {} })");
  // The ads came after the window had been shown, so it is closed and opened to look for them
  // again.
  window->SetActive(false);
  window->SetActive(true);
  EXPECT_TRUE(tellsOfAds());
}
