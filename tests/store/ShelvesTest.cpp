/*
 * Checks what the shop's shelves offer, what their packs hold and when they sell the end of ads.
 * The same shelves are opened as a short window or, with ShowsAll, as a full page. The helpers
 * read only cards and gifts that are active in the tree, as the player sees them, and turn them
 * into short strings to compare. What a test changes is the stored buyer tier, the economy or the
 * presence of ads.
 */
#include "engine/Test.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "store/catalogue/BoosterEnums.h"
#include "store/purchase/PurchaserManager.h"
#include "store/shelves/InAppStoreManager.h"
#include "store/shelves/InappEnums.h"

struct ShelvesTest : testing::Test {
  TestWorld world;
  Ref<Object> Open(bool isPage) {
    world.Load(R"({ "WindowManager": {}, "use": "foundation/rewards/Icons" })");
    auto page = R"({ "use": "store/shelves/Shelves", "InAppStoreManager": { "ShowsAll": true } })";
    return world.Load(isPage ? page : R"({ "use": "store/shelves/Shelves" })");
  }
  // Cards that aren't offered stay in the tree, switched off, and have to be left out.
  static std::vector<Ref<InappEnums>> Cards(Ref<Object> shelves) {
    auto cards = shelves->GetAllInChildren<InappEnums>();
    std::erase_if(cards, [](auto& card) { return !card->object->IsActiveInTree(); });
    return cards;
  }
  static std::string Sold(Ref<Object> shelves) {  // by their numbers, from the top
    std::string numbers;
    // The number follows the seven characters of "tumbix_": "tumbix_201_small" gives "201 ".
    for (auto& card : Cards(shelves)) numbers += card->Sold().id.substr(7, 3) + " ";
    return numbers;
  }
  static std::string Inside(Ref<InappEnums> card) {
    std::string all;
    for (auto& gift : card->object->GetAllInChildren<BoosterEnums>())
      if (gift->object->IsActiveInTree())
        all += std::string(NameOf(gift->boosterType)) + " " + gift->countText->Text + ", ";
    return all;
  }
};

// The window shows two banner packs and two normal ones, starting higher with the tier: 1 begins
// at 202 and 102. Tier 5 would go beyond 206, so it gets the same last pair as tier 4. The page
// puts the same two banner packs first, then all normal ones, then the other banner packs; 201 is
// only for tier 0.
TEST_F(ShelvesTest, OfferWhatSuitsTheBuyer) {
  const struct {
    int buyer;
    const char *window, *page;
  } cases[] = {
      {0, "201 202 101 102 ", "201 202 101 102 103 104 105 106 203 204 205 206 "},
      {1, "202 203 102 103 ", "202 203 101 102 103 104 105 106 204 205 206 "},
      {3, "204 205 104 105 ", "204 205 101 102 103 104 105 106 202 203 206 "},
      {4, "205 206 105 106 ", "205 206 101 102 103 104 105 106 202 203 204 "},
      {5, "205 206 105 106 ", "205 206 101 102 103 104 105 106 202 203 204 "},
  };
  auto window = Open(false), page = Open(true);
  for (auto& c : cases) {
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::buyer, c.buyer);
    // Shelves that are already open don't follow the stored tier by themselves here, so they are
    // told to choose again.
    for (auto& shelves : {window, page}) shelves->Get<InAppStoreManager>()->SetInAppVariables();
    EXPECT_EQ(Sold(window), c.window) << c.buyer;
    EXPECT_EQ(Sold(page), c.page) << c.buyer;
  }
  window->Get<InAppStoreManager>()->OpenMoreDeals();
  EXPECT_EQ(Sold(window), Sold(page));
  window->SetActive(false);
  window->SetActive(true);
  // The full list lasts until the window is closed. The buyer is still the 5 of the last row,
  // hence its offer.
  EXPECT_EQ(Sold(window), cases[4].window);
}

TEST_F(ShelvesTest, ShowWhatPacksHoldAndNoEmptyOnes) {
  auto window = Open(false);
  EXPECT_EQ(Inside(Cards(window)[0]), "Coin 500, UnlimitedLife 1h, Rocket 2, Bomb 1, ");
  // The third card, after the banner packs 201 and 202, is the normal pack 101.
  EXPECT_EQ(Inside(Cards(window)[2]), "Coin 800, ");

  auto economy = EditorClassInitializer::Instance->Economy();
  auto& packs = economy.conceptInApps[0].inApps;
  for (auto& pack : packs) {
    if (pack.inApp == InAppEnum::BANNER_SMALL) pack.menuplayBoosters = {{SpecialBallType::UnlimitedBomb, 30}};
    if (pack.inApp == InAppEnum::NORMAL_SMALL) pack.boosters = {{Boosters::Rake, 4}};
    // Two ways for a pack to vanish: this one is left without contents, and the medium banner pack
    // is taken out of the economy below. Of 201, 202, 101 and 102 that leaves 201 and 101.
    if (pack.inApp == InAppEnum::NORMAL_MEDIUM) pack.coin = 0;
  }
  std::erase_if(packs, [](auto& pack) { return pack.inApp == InAppEnum::BANNER_MEDIUM; });
  EditorClassInitializer::Instance->TakeEconomy(ToJson(economy));
  // Nothing tells the window to choose again: taking the economy has to be enough.
  EXPECT_EQ(Sold(window), "201 101 ");
  EXPECT_EQ(Inside(Cards(window)[0]), "Coin 500, UnlimitedLife 1h, UnlimitedBomb 30m, ");
  EXPECT_EQ(Inside(Cards(window)[1]), "Coin 800, Rake 4, ");
}

TEST_F(ShelvesTest, SellTheEndOfAdsWhileThereAreAny) {
  // The mark on the pack and the separate offer must agree, so either can answer for both.
  auto shows = [](Ref<Object> shelves) {
    bool isMarked = shelves->Child("Packs/Farm pack/No ads")->IsActive();
    EXPECT_EQ(isMarked, shelves->Child("Remove ads")->IsActive());
    return isMarked;
  };
  EXPECT_FALSE(shows(Open(true)));
  world.Load(R"({ "AdsManager": {} })");
  // Opened anew, now that there are ads to end.
  auto page = Open(true);
  EXPECT_TRUE(shows(page));
  EXPECT_TRUE(Sold(page).ends_with("501 "));
  PurchaserManager::Instance->BuyConsumable("tumbix_101_small");
  world.Play(1);
  // The page is neither closed nor refreshed here, so it has to follow the purchase by itself.
  EXPECT_FALSE(shows(page)) << "any purchase ends them";
  EXPECT_EQ(world.Read("Claims.isAdsEndToTell"), "true");
}
