/*
 * Tries the game's services for store, remote values, ads, connectivity and analytics in their
 * local form, and its web server. Tests steer the local services by writing their members by name,
 * let the world play so that delays pass and events are delivered, and then compare results or the
 * events noted down. What has to survive a run is checked across a restart of the same world.
 */
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "engine/world/World.h"
#include "platform/ads/Ads.h"
#include "platform/analytics/Analytics.h"
#include "platform/connectivity/Connectivity.h"
#include "platform/remote/RemoteConfig.h"
#include "platform/store/AppStore.h"
#include "platform/web/WebServer.h"

struct Platform : testing::Test {
  TestWorld world;
  // Plays a fixed 1.5 seconds instead of waiting for the task, so whatever is asked through it has
  // to be finished by then.
  template <class T> T Wait(Task<T> task) {
    world.Play(1.5f);
    return task.Result();
  }
};

TEST_F(Platform, PurchasesSurviveACrash) {
  EXPECT_FALSE(AppStore::Instance->Find("tumbix_102_medium")) << "not connected yet";
  Wait(AppStore::Instance->Connect());
  auto product = AppStore::Instance->Find("tumbix_102_medium");
  ASSERT_TRUE(product);
  EXPECT_EQ(product->price.ToText(2) + product->currency, "4.99USD");

  auto purchase = Wait(AppStore::Instance->Buy("tumbix_102_medium"));
  EXPECT_EQ(purchase.outcome, Purchase::Outcome::Bought);
  // Stands for the crash: the purchase is paid for but not yet completed.
  world.Restart();
  auto restored = Wait(AppStore::Instance->Restore());
  ASSERT_EQ(restored.size(), 1u);
  // The same receipt lets the game recognise the purchase it has to deliver.
  EXPECT_EQ(restored[0].receipt, purchase.receipt);
  EXPECT_EQ(restored[0].productId, "tumbix_102_medium");
  // Only completing ends a purchase; after that it isn't restored any more.
  AppStore::Instance->Complete(purchase.receipt);
  EXPECT_TRUE(Wait(AppStore::Instance->Restore()).empty());
}

TEST_F(Platform, PurchasesCanGoWrong) {
  Wait(AppStore::Instance->Connect());
  const struct {
    const char *member, *value, *productId;
    Purchase::Outcome outcome;
    const char* error;
  } cases[] = {
      {"LocalAppStore.Refuses", "true", "tumbix_801_battlepass", Purchase::Outcome::Cancelled, ""},
      {"LocalAppStore.FailsWith", "card expired", "tumbix_801_battlepass", Purchase::Outcome::Failed, "card expired"},
      {"LocalConnectivity.IsOffline", "true", "tumbix_801_battlepass", Purchase::Outcome::Failed,
       "there is no network"},
      {"LocalAppStore.Delay", "0", "tumbix_999_moon", Purchase::Outcome::Failed, "the store doesn't sell it"},
  };
  // The loop doesn't put earlier settings back, so each case also shows which reason wins. With
  // Refuses still true, FailsWith decides the second; the missing network overrides both in the
  // third; and in the fourth the unknown product counts before the network, which is still off.
  for (auto& c : cases) {
    WriteMember(c.member, c.value);
    auto purchase = Wait(AppStore::Instance->Buy(c.productId));
    EXPECT_EQ(purchase.outcome, c.outcome) << c.member;
    EXPECT_EQ(purchase.error, c.error);
    EXPECT_EQ(purchase.receipt, "");
  }
}

TEST_F(Platform, RemoteValuesCountOnceActivated) {
  auto& config = *RemoteConfig::Instance;
  EXPECT_EQ(config.SourceOf("TeamOpeningLevel"), RemoteConfig::Source::BuiltIn);
  world.Call("LocalRemoteConfig.Change TeamOpeningLevel 15");
  EXPECT_EQ(Wait(config.Fetch(20)).outcome, RemoteConfig::Outcome::Success);
  // Fetched values are only laid by; until Activate the old one is read.
  EXPECT_EQ(config.Number("TeamOpeningLevel"), 0);
  config.Activate();
  EXPECT_EQ(config.Number("TeamOpeningLevel"), 15);
  EXPECT_TRUE(config.Switch("IsLevelWinCoinGainEnabled"));
  // The value is 15, which is neither on nor off, so reading it as a switch throws instead of
  // guessing.
  EXPECT_THROW(config.Switch("TeamOpeningLevel"), std::runtime_error);

  world.Restart();
  // Activated values are kept, and the new run has them before it fetches anything.
  EXPECT_EQ(RemoteConfig::Instance->Text("TeamOpeningLevel"), "15") << "of the run before";
  WriteMember("LocalRemoteConfig.Delay", "25");
  // The answer is delayed far longer than the 1 that Fetch is given, so there is no result to
  // return.
  EXPECT_THROW(Wait(RemoteConfig::Instance->Fetch(1)), std::runtime_error);
}

TEST_F(Platform, AdsLoadShowAndPay) {
  struct Listener : Entity {
  } listener;
  auto& ads = *Ads::Instance;
  std::string told;
  ads.Loaded.Add(&listener, [&](AdUnit unit) { told += "loaded " + NameOf(unit) + "; "; });
  ads.LoadFailed.Add(&listener, [&](AdUnit, std::string error) { told += error + "; "; });
  ads.ShowFailed.Add(&listener, [&](AdUnit, std::string error) { told += error + "; "; });
  ads.Paid.Add(&listener,
               [&](AdRevenue revenue) { told += revenue.placement + " pays " + revenue.amount.ToText() + "; "; });
  ads.RewardEarned.Add(&listener, [&](AdUnit) { told += "reward; "; });
  ads.Closed.Add(&listener, [&](AdUnit) { told += "closed; "; });

  // Nothing is loaded yet, which gives the first entry in told: "it isn't loaded".
  ads.Show(AdUnit::Rewarded, "PlayOn");
  world.Frames(2);
  ads.Load(AdUnit::Rewarded);
  world.Play(0.5f);
  EXPECT_TRUE(ads.IsReady(AdUnit::Rewarded));
  ads.Show(AdUnit::Rewarded, "PlayOn");
  // Showing uses the ad up at once, not when it is closed, so each show needs a load of its own.
  EXPECT_FALSE(ads.IsReady(AdUnit::Rewarded));
  world.Play(1.5f);
  // Set after the first ad is through, so it affects only the interstitial.
  WriteMember("LocalAds.Refuses", "true");
  ads.Load(AdUnit::Interstitial);
  world.Play(0.5f);
  // The order is part of the check: payment, then reward, then closing.
  EXPECT_EQ(told, "it isn't loaded; loaded Rewarded; PlayOn pays 0.01; reward; closed; there is no ad; ");
}

TEST_F(Platform, ConnectivityTellsOfChanges) {
  struct Listener : Entity {
  } listener;
  std::vector<Network> seen;
  Connectivity::Instance->Changed.Add(&listener, [&](Network now) { seen.push_back(now); });
  WriteMember("LocalConnectivity.IsOffline", "true");
  world.Frames(3);
  // Both members are written before the next frames, so the way from no network to Carrier is seen
  // as one change, without another network in between.
  WriteMember("LocalConnectivity.IsOffline", "false");
  WriteMember("LocalConnectivity.Kind", "Carrier");
  world.Frames(3);
  EXPECT_EQ(seen, (std::vector{Network::None, Network::Carrier}));
}

TEST_F(Platform, AnalyticsKeepWhatWasSent) {
  Analytics::Instance->Send("level_win", {{"item", "ball"}, {"level", 37}, {"seconds", 12.5}});
  Analytics::Instance->Send("level_win", {{"level", 38}});
  EXPECT_EQ(world.Read("LocalAnalytics.Counts.level_win"), "2");
  // Only the latest event of a name is kept whole, so the item and seconds of the first are gone.
  // Numbers are kept as text.
  EXPECT_EQ(world.Read("LocalAnalytics.Latest.level_win"), R"({"level":"38"})");
}

TEST_F(Platform, TheWebServerTellsOnlyTheGame) {
  // Gives back method, path and body, so that each reply shows what reached the game.
  WebServer server([](const WebServer::Question& question) {
    return WebServer::Answer{200, question.method + " " + question.path + " " + question.body};
  });
  auto ask = [&](const std::string& address) {
    auto reply = Http::Post(address, "Hello?");
    // The request runs beside the game: first it gets time to arrive, then the frames let the game
    // deal with it before the reply is read.
    EXPECT_TRUE(World::WaitBeside(20));
    world.Frames();
    return reply.Result().body;
  };
  auto address = server.Address();
  EXPECT_EQ(ask(address + "/prices.json"), "POST /prices.json Hello?");
  // Cuts the last part, the word, off the address. The same question then gets an empty body
  // instead of the echo.
  EXPECT_EQ(ask(address.substr(0, address.rfind('/')) + "/prices.json"), "") << "others don't know the word";
}
