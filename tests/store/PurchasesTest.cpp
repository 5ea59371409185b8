/*
 * Follows purchases from the payment to the goods, with a local store in place of a real one and
 * with restarts, late answers and a full disk in between. The purchaser reports a receipt, its
 * goods are owed until Goods::Give hands them over, and the store keeps the purchase open until
 * that is on the disk. The fixture collects the reports in one string, which outlives a restart,
 * so a purchase reported twice shows up there. Game time passes only when a test plays it.
 */
#include <sys/resource.h>

#include <csignal>
#include <filesystem>

#include "analytics/AttributionTokens.h"
#include "app/popups/WindowManager.h"
#include "engine/Storage.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "engine/world/World.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "platform/store/AppStore.h"
#include "store/claim/Claims.h"
#include "store/purchase/PurchaserManager.h"

// While it lives, no file of this process can grow, so writing fails as on a full disk. By default
// the signal for too large a file would end the process, so it is ignored, and the write returns
// an error instead.
struct FullDisk {
  FullDisk() {
    std::signal(SIGXFSZ, SIG_IGN);
    LimitFiles(0);
  }
  ~FullDisk() { LimitFiles(RLIM_INFINITY); }
  static void LimitFiles(rlim_t size) {
    // Only the soft limit is lowered. The hard one stays unlimited, as a process without
    // privileges couldn't raise it again afterwards.
    rlimit limit{size, RLIM_INFINITY};
    setrlimit(RLIMIT_FSIZE, &limit);
  }
};

struct PurchasesTest : testing::Test {
  TestWorld world;
  struct Reports : Entity {
    std::string all;
  } reports;

  // Listens before anything is loaded, so that no report is missed. A first one adds
  // "tumbix_202_medium first ", a repeated one leaves out the word.
  PurchasesTest() {
    PurchaserManager::OnPurchaseSuccess.Add(&reports, [this](const Receipt& receipt, bool isFirst) {
      reports.all += receipt.productId + (isFirst ? " first " : " ");
    });
    Open();
  }
  void Open() { world.Load(R"({ "WindowManager": {} })"); }
  // Connects without buying, so whatever is reported afterwards comes from purchases the store
  // still had open.
  void Restart() {
    world.Restart();
    Open();
    world.Call("PurchaserManager.Connect");
    world.Play(1);
  }
  // Buying only begins here; the second lets the store answer. With a longer delay the purchase is
  // still under way on return.
  void Buy(const std::string& id) {
    PurchaserManager::Instance->BuyConsumable(id);
    world.Play(1);
  }
  // The game ends before it hears of it.
  void PayUnheard(const std::string& id) {
    // Goes to the store directly, past the purchaser, so the payment exists but no receipt has
    // been reported.
    AppStore::Instance->Connect().Forget();
    world.Play(1);
    AppStore::Instance->Buy(id).Forget();
    world.Play(1);
  }
  static int OwedCoins() { return Goods::AmountOwed(GiftType::Coin); }
  // Frames alone don't suffice: saving goes on beside the game in real time, and a further frame
  // is needed to act on its end. "{}" means that the store has nothing open.
  std::string StillOpen() {
    world.Frames(5);
    World::WaitBeside(0.5);  // for the disk
    world.Frames();
    return world.Read("LocalAppStore.Open");
  }
};

TEST_F(PurchasesTest, CountOnceWheneverTheGameIsClosed) {
  PayUnheard("tumbix_202_medium");
  EXPECT_EQ(OwedCoins(), 0);
  // The second start shows that a purchase which is still open is neither owed nor reported again.
  for (int starts = 0; starts < 2; ++starts) {
    Restart();
    EXPECT_EQ(OwedCoins(), 1400);
    EXPECT_EQ(reports.all, "tumbix_202_medium first ");
    EXPECT_NE(StillOpen(), "{}") << "the player hasn't got it yet";
  }
  Goods::Give(Receipt::Waiting({ProductFamily::BannerPack})[0].What());
  // Reads the store at once, since StillOpen would give the disk time to finish.
  EXPECT_NE(world.Read("LocalAppStore.Open"), "{}") << "it isn't on the disk yet";
  for (int starts = 0; starts < 2; ++starts) {
    Restart();  // the first time before the store has heard that it was given
    EXPECT_EQ(OwedCoins(), 0);
    EXPECT_EQ(StillOpen(), "{}");
  }
  EXPECT_TRUE(Goods::Unsettled("Purchase").empty()) << "both have forgotten it";
  EXPECT_EQ(reports.all, "tumbix_202_medium first ");
}

TEST_F(PurchasesTest, StayOpenUntilTheGoodsAreOnTheDisk) {
  Buy("tumbix_101_small");
  std::string open;
  {
    FullDisk disk;
    // Another change comes first, with a frame to begin saving it, so the goods are given when the
    // disk has already been refusing.
    Storage::Set("news", 1);
    world.Frames();
    Goods::Give(Receipt::Waiting({ProductFamily::NormalPack})[0].What());
    open = StillOpen();
  }
  EXPECT_NE(open, "{}");
  // The limit is gone by now, and the goods reach the disk without being given again.
  EXPECT_EQ(StillOpen(), "{}");
}

TEST_F(PurchasesTest, WithoutGoodsStayOpenUntilNoPowerCutCanTakeThem) {
  // A folder takes this name, so no file can be written under it until the folder is removed.
  auto inTheWay = std::filesystem::path(Files::Folder()).parent_path() / "unfinished-on-disk";
  std::filesystem::create_directories(inTheWay);
  Buy("tumbix_801_battlepass");
  EXPECT_NE(StillOpen(), "{}");
  std::filesystem::remove(inTheWay);
  // A further change, so that there is something to save again now that the way is free.
  Storage::Set("news", 1);
  EXPECT_EQ(StillOpen(), "{}");
}

TEST_F(PurchasesTest, OfAFeatureWaitUntilItKnowsWhatTheyBring) {
  auto full = EditorClassInitializer::Instance->Economy(), empty = full;
  // Every band loses its piggy banks, so the paid one has no known contents whichever band the
  // player is in.
  for (auto& band : empty.conceptSources) band.piggyBanks.clear();
  PayUnheard("tumbix_402_piggy");
  EditorClassInitializer::Instance->TakeEconomy(ToJson(empty));
  Restart();
  EXPECT_EQ(reports.all, "");
  EXPECT_NE(StillOpen(), "{}");

  EditorClassInitializer::Instance->TakeEconomy(ToJson(full));
  Restart();
  EXPECT_EQ(reports.all, "tumbix_402_piggy first ");
  EXPECT_EQ(OwedCoins(), 950);
}

TEST_F(PurchasesTest, OfAPackWithoutContentsWaitForTheEconomy) {
  auto full = EditorClassInitializer::Instance->Economy(), empty = full;
  for (auto& pack : empty.conceptInApps[0].inApps) pack.coin = 0;
  PayUnheard("tumbix_101_small");
  EditorClassInitializer::Instance->TakeEconomy(ToJson(empty));
  Restart();
  // The first payment is still waiting for its contents, so this must not become a second one: the
  // store has sold one.
  Buy("tumbix_101_small");
  EXPECT_EQ(world.Read("LocalAppStore.Sold"), "1");
  EXPECT_EQ(reports.all, "");
  EditorClassInitializer::Instance->TakeEconomy(ToJson(full));
  Restart();
  EXPECT_EQ(OwedCoins(), 800);
}

TEST_F(PurchasesTest, OfTheEndOfAdsBringWhatTheEconomyAdds) {
  auto economy = EditorClassInitializer::Instance->Economy();
  Buy("tumbix_501_removeads");
  EXPECT_EQ(Claims::Waiting().size(), 0u);
  // By default this product adds nothing to claim, as checked above. With 500 coins in the
  // economy, the same purchase leaves a claim.
  for (auto& pack : economy.conceptInApps[0].inApps)
    if (pack.inApp == InAppEnum::REMOVE_ADS) pack.coin = 500;
  EditorClassInitializer::Instance->TakeEconomy(ToJson(economy));
  Buy("tumbix_501_removeads");
  EXPECT_EQ(OwedCoins(), 500);
  EXPECT_EQ(Claims::Waiting().size(), 1u) << "they are claimed as all others";
}

TEST_F(PurchasesTest, AreToldToTheAttributionService) {
  using Tokens = AttributionTokens;
  auto count = [&](const std::string& token) { return world.Read("LocalAttribution.Counts." + token); };
  Buy("tumbix_101_small");
  Buy("tumbix_801_battlepass");
  EXPECT_EQ(count(Tokens::Of(Milestone::FirstPurchase)), "1");
  EXPECT_EQ(count(Tokens::Of(Milestone::Purchase)), "1") << "a season pass has only a token of its own";
  for (auto* id : {"tumbix_101_small", "tumbix_801_battlepass"}) EXPECT_EQ(count(Tokens::OfProduct(id)), "1") << id;
}

TEST_F(PurchasesTest, AreNotTheOnlyWayToBoosters) {
  using enum PlayerPrefsEnums;
  auto amount = [](auto stock) { return PlayerPrefsManager::GetPrefValue<int>(stock); };
  for (auto stock : {pickaxeAmount, paintBucketAmount, rakeAmount, rocketAmount, bombAmount, discoAmount}) {
    // Adds to the stock instead of replacing it: 2 and 1 make 3. Coins are no booster, so the last
    // call leaves them at 0.
    PurchaserManager::AddBooster(stock, 2);
    PurchaserManager::AddBooster(stock, 1);
    EXPECT_EQ(amount(stock), 3) << NameOf(stock);
  }
  PurchaserManager::AddBooster(coinTotal, 5);
  EXPECT_EQ(amount(coinTotal), 0);
}

TEST_F(PurchasesTest, MakeABuyerOfTheHighestTier) {
  // The order matters: the small pack comes after one of tier 5 and must not lower it.
  const std::pair<const char*, int> purchases[] = {
      {"tumbix_501_removeads", 0}, {"tumbix_102_medium", 2}, {"tumbix_106_extra", 5}, {"tumbix_201_small", 5}};
  for (auto& [id, tier] : purchases) {
    Buy(id);
    EXPECT_EQ(PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::buyer), tier) << id;
    EXPECT_TRUE(StaticPlayerPref::RemoveAdsActive()) << id;
    // Taken back, so that each purchase has to end the ads by itself.
    StaticPlayerPref::SetRemoveAdsActive(false);
  }
}

TEST_F(PurchasesTest, BringTheirOwnGoodsHoweverLateTheyCome) {
  WriteMember("LocalAppStore.Delay", "65");
  Buy("tumbix_101_small");
  Buy("tumbix_102_medium");
  world.Play(135);  // connecting takes as long as the answer
  WriteMember("LocalAppStore.Delay", "0.1");
  EXPECT_EQ(reports.all, "");
  // This one is asked for last but answered first. When the late answer comes, it must bring the
  // 800 coins of its own pack and not be taken for the large one.
  Buy("tumbix_103_large");
  EXPECT_EQ(reports.all, "tumbix_103_large first ");
  world.Play(65);
  EXPECT_EQ(reports.all, "tumbix_103_large first tumbix_101_small ");
  EXPECT_EQ(OwedCoins(), 4800 + 800);
}

TEST_F(PurchasesTest, AreNotPaidTwice) {
  // Connecting is done with here, so the long delay below holds for the purchase alone.
  Buy("tumbix_501_removeads");  // connects
  WriteMember("LocalAppStore.Delay", "90");
  Buy("tumbix_801_battlepass");
  world.Play(61);
  // 62 seconds after the first request, while its answer takes 90. The store ends with two sales:
  // the end of ads and one season pass.
  Buy("tumbix_801_battlepass");
  world.Play(95);
  EXPECT_EQ(world.Read("LocalAppStore.Sold"), "2") << "the store hadn't answered yet";

  WriteMember("LocalAppStore.Delay", "0.1");
  PayUnheard("tumbix_101_small");
  world.Restart();
  Open();
  Buy("tumbix_101_small");
  EXPECT_EQ(world.Read("LocalAppStore.Sold"), "3") << "it was paid before the game was closed";
  EXPECT_EQ(OwedCoins(), 800);

  Goods::Give(Receipt::Waiting({ProductFamily::NormalPack})[0].What());
  world.Restart();  // the store hasn't heard of it
  Open();
  // The earlier 800 coins have been given, so this is a new purchase with a payment of its own,
  // and the 800 owed are its coins.
  Buy("tumbix_101_small");
  EXPECT_EQ(world.Read("LocalAppStore.Sold"), "4") << "the player has got that one";
  EXPECT_EQ(OwedCoins(), 800);
}
