/*
 * Raises game events, purchases and ad payments in a test world, then reads back what the local
 * services took from them: counts by event name and the latest value of each parameter. Tests that
 * expect values in LocalAnalytics call Start first, because before it events reach the log alone.
 * Attribution, social events and the first-dollar check are tested without it. Storage and static
 * members such as TotalRevenue carry state from one call to the next, so the order within a test
 * matters.
 */
#include "analytics/AdjustSessionEventManager.h"
#include "analytics/EventManager.h"
#include "analytics/GameplayDurationCounter.h"
#include "analytics/LevelAnalytics.h"
#include "analytics/LoggingManager.h"
#include "engine/Test.h"
#include "engine/world/World.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "platform/ads/Ads.h"

struct ReportsTest : testing::Test {
  TestWorld world;
  // Kept apart from the fixture's construction, so that a test can raise events while the service
  // isn't there yet.
  void Start() {
    world.Load(R"({ "FireEventAndRemoteManager": {}, "RevenueReports": {}, "GameplayDurationCounter": {} })");
    world.Play(1);
  }
  std::string Count(const std::string& event) { return world.Read("LocalAnalytics.Counts." + event); }
  std::string Latest(const std::string& value) { return world.Read("LocalAnalytics.Latest." + value); }
};

TEST_F(ReportsTest, AreOnlyLoggedBeforeTheServiceIsReady) {
  EventManager::AnalyticsGemsShopOpen();
  LevelAnalytics::CoinsSpent.Raise("Playon", 100, 0);
  EXPECT_EQ(world.Read("LocalAnalytics.Counts"), "{}");
  EXPECT_NE(world.Log().find("AnalyticsEventLog - GemsShop_Open"), std::string::npos);
  Start();
  LevelAnalytics::CoinsSpent.Raise("Playon", 100, 0);
  EXPECT_EQ(Latest("spend_virtual_currency.value"), "100");
}

TEST_F(ReportsTest, CountTheStartsOfTheNextNewLevel) {
  Start();
  // With 11 as the last opened level, 12 is the next new one. Its starts count 1 and 2; the replay
  // of level 5 reports 0 but doesn't reset the count, so 12 goes on with 3.
  StaticPlayerPref::SetLastOpenedLevel(11);
  StaticPlayerPref::SetOpenLevelRevisionNumber(3);
  auto start = [&](int level) {
    StaticPlayerPref::SetCurrentLevel(level);
    LevelAnalytics::LevelStarted.Raise(false);
    return Latest("Level_Start.StartCount");
  };
  EXPECT_EQ(start(12), "1");
  EXPECT_EQ(start(12), "2");
  EXPECT_EQ(start(5), "0");
  EXPECT_EQ(start(12), "3");
  EXPECT_EQ(Latest("EventAssetBalance.RevisionNumber"), "3");
}

TEST_F(ReportsTest, TellOtherServicesOfSomeLevels) {
  // Level 51 shows that a win can pass without an attribution token. Both comparisons take the
  // whole text, so one event too many fails as well.
  for (int level : {3, 50, 51, 70}) LevelAnalytics::NewLevelWon.Raise(level);
  EXPECT_EQ(world.Read("LocalSocialEvents.Counts"),
            R"({"Level_3_Complete_Facebook_CustomEvent":1,)"
            R"("fb_mobile_level_achieved":1,"fb_mobile_initiated_checkout":1})");
  std::string all;
  // The first token opens the brace and the later ones follow a comma, in the order of the levels.
  for (int level : {3, 50, 70}) all += (all.empty() ? "{\"" : ",\"") + AttributionTokens::OfLevel(level) + "\":1";
  EXPECT_EQ(world.Read("LocalAttribution.Counts"), all + "}");
}

TEST_F(ReportsTest, SayHowManyLevelsAStepOfTheEventTook) {
  Start();
  LevelAnalytics::DailyEventStepStarted.Raise(35, "Rocket", 1, 20);
  // The step began at level 35, so ending it at 40 gives 40 - 35 = 5.
  StaticPlayerPref::SetCurrentLevel(40);
  LevelAnalytics::DailyEventStepCompleted.Raise("Rocket", 1);
  EXPECT_EQ(Latest("Events.ParameterEventCompletedLevelAmount"), "5");
}

// --- money
TEST_F(ReportsTest, AddUpRevenueInDollars) {
  Start();
  EventManager::AnalyticsEcommercePurchase("InappNormalSmall", Decimal::FromText("69.99"), "TRY",
                                           Decimal::FromText("1.99"));
  EXPECT_EQ(Latest("purchase.price"), "69.99");
  EXPECT_EQ(Latest("custom_revenue.value"), "1.99");
  AdRevenue video;
  video.unit = AdUnit::Rewarded;
  video.amount = Decimal::FromText("0.02");
  // Three videos at 0.02 add 0.06 to the purchase's 1.99 dollars, which makes 2.05; the 69.99 in
  // TRY stays out of the sum. PlayOn comes twice, so three videos are counted while the list names
  // two placements.
  for (auto placement : {"PlayOn", "PlayOn", "RewardedVideo_LiveShop"}) {
    video.placement = placement;
    video.networkPlacement = "its own";
    Ads::Instance->Paid.Raise(video);
  }
  EXPECT_FLOAT_EQ(EventManager::TotalRevenue, 2.05f);
  EXPECT_EQ(Latest("EventMonetization.ParameterEventType"), "LiveShop");
  EXPECT_EQ(Latest("ad_impression.networkPlacement"), "its own");
  EXPECT_EQ(Storage::Get("CompletedRewardedVideo", 0), 3);
  EXPECT_EQ(Storage::Get("CompletedRewardedVideoList", ""), "PlayOn,RewardedVideo_LiveShop,");
}

TEST_F(ReportsTest, TellOfTheFirstDollarOnceAndWithinTwoDays) {
  // The limits are tested from both sides: 1 is enough where 0.99 isn't, and 47 hours are in time
  // where 48 are not.
  const struct {
    float revenue;
    int hours;
    bool isSent;
  } cases[]{{0.99f, 1, false}, {1, 47, true}, {1, 48, false}};
  for (auto& [revenue, hours, isSent] : cases) {
    Storage::DeleteAll();
    EventManager::TotalRevenue = revenue;
    auto firstSession = DeviceClock::UtcNow() - TimeSpan::Hours(hours);
    Storage::Set("FirstSessionDate", std::to_string(firstSession.UnixSeconds()));
    EXPECT_EQ(EventManager::TrySendArpuD1Event(), isSent) << revenue << " after " << hours;
    // A second call sends nothing, whether the first one did or was refused.
    EXPECT_FALSE(EventManager::TrySendArpuD1Event());
  }
}

// --- players who come back
TEST_F(ReportsTest, TellOfPlayersWhoComeBack) {
  world.Call("DefaultDateTimeNowProvider.Mock 2026-12-18T11:00:00Z");
  // This check marks the first session; the visits below come 0, 27, 49 and 169 hours after it.
  AdjustSessionEventManager::CheckAdjustSessionEvent();
  const struct {
    const char* time;
    std::string tokens;
  } visits[]{{"2026-12-18T11:00:00Z", ""},
             {"2026-12-19T14:00:00Z", AttributionTokens::Of(Milestone::FirstDay)},
             {"2026-12-20T12:00:00Z", AttributionTokens::Of(Milestone::SecondDay)},
             {"2026-12-25T12:00:00Z", ""}};  // too late for the last one
  for (auto& [time, token] : visits) {
    auto before = world.Read("LocalAttribution.Counts");
    world.Call(std::string("DefaultDateTimeNowProvider.Mock ") + time);
    // The second check on the same visit must not send the token again, so its count stays at 1.
    for (int twice = 0; twice < 2; ++twice) AdjustSessionEventManager::CheckAdjustSessionEvent();
    if (token.empty()) EXPECT_EQ(world.Read("LocalAttribution.Counts"), before) << time;
    else EXPECT_EQ(world.Read("LocalAttribution.Counts." + token), "1") << time;
  }
}

TEST_F(ReportsTest, MeasureTheTimeInTheGame) {
  Start();
  auto& seconds = GameplayDurationCounter::GameplayDuration;
  // Together with the second played in Start this makes the 10 expected once the focus is lost.
  world.Play(9);
  EXPECT_EQ(seconds, 0) << "it counts when the player leaves";
  World::Now().Focus(false);
  EXPECT_NEAR(seconds, 10, 0.1);
  // These 50 seconds pass without focus and are left out; the 5 after the return are added on
  // quitting, hence 15.
  world.Play(50);
  World::Now().Focus(true);
  world.Play(5);
  World::Now().Quit();
  EXPECT_NEAR(seconds, 15, 0.1);
}

TEST_F(ReportsTest, ShowTestersWhatThePlayerHas) {
  Storage::Set("coinTotal", 300);
  // A number above 1 still has to be shown as True.
  Storage::Set("buyer", 3);
  LoggingManager::CreateQALog("Level Information", "LEVEL OPEN");
  auto log = world.Log();
  for (auto* line : {"LEVEL OPEN\nThis method called from: Level Information\nDevice time: ", "Coin count: 300\n",
                     "Has Unlimited life: False\nHas battle pass: False\n", "Is buyer: True\n"})
    EXPECT_NE(log.find(line), std::string::npos) << line;
  EXPECT_EQ(log.find("Champion level"), std::string::npos);
}
