/*
 * Checks when ads are due, how the game goes on after them, and when the offer to remove them
 * appears, with an ad service whose behaviour is set through the members of LocalAds. The fixture
 * loads a small world with the ads and a window for the offer. Many tests set the counter of
 * seconds, end a level through EndLevel, and then let the world play until `wentOn` tells that the
 * game was released.
 */
#include "ads/AdsManager.h"
#include "ads/InterstitialShowPerTime.h"
#include "analytics/AttributionTokens.h"
#include "analytics/LevelAnalytics.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Test.h"
#include "engine/Time.h"
#include "engine/data/Bound.h"
#include "foundation/prefs/StaticPlayerPref.h"

struct AdsTest : testing::Test {
  TestWorld world;
  int wentOn = 0;

  AdsTest() {
    // Ads this short are over within the 0.5 that the tests play after showing one.
    WriteMember("LocalAds.Length", "0.1");
    world.Load(R"({
      "AdsManager": {}, "WindowManager": { "removeAdsPopup": "Offer" },
      "children": [{ "name": "Offer", "active": false, "PopupEnums": {} }]
    })");
    // Level 20 is the first in which ads are due: the cases below refuse level 19 even after 9999
    // seconds.
    StaticPlayerPref::SetCurrentLevel(20);
    world.Play(1);
  }
  bool EndLevel() {
    return AdsManager::TryShowInterstitial("GameWin", "win", [this] { ++wentOn; });
  }
  static bool IsOffered() { return WindowManager::Instance->IsOpen(WindowManager::Instance->removeAdsPopup); }
  bool OffersAfterNextAd() {
    // More than any of the waits tested in this file, so time doesn't stand in the way of the ad.
    AdsManager::SetGameTimerCount(1000);
    EXPECT_TRUE(EndLevel());
    world.Play(0.5f);
    bool isOffered = IsOffered();
    // An open offer holds the game back, and closing it lets the game go on. Without an offer it
    // has gone on already. Either way there is exactly one call in the end, and the exchange below
    // clears the count for the next round.
    EXPECT_EQ(wentOn, isOffered ? 0 : 1);
    WindowManager::Instance->CloseAllWindows();
    world.Play(0.5f);
    EXPECT_EQ(std::exchange(wentOn, 0), 1);
    return isOffered;
  }
};

TEST_F(AdsTest, ComeAfterEnoughSecondsInLevels) {
  // The cases lie on both sides of each limit: 420 seconds at level 20, 300 at level 51 and 240 at
  // level 10000. Level 50 still refuses 419 seconds, though 51 accepts 300.
  const struct {
    int level, seconds;
    bool isDue;
  } cases[] = {{19, 9999, false}, {20, 419, false}, {20, 420, true},    {50, 419, false},
               {51, 299, false},  {51, 300, true},  {10000, 240, true}, {10000, 239, false}};
  for (auto& c : cases) {
    AdsManager::SetGameTimerCount(c.seconds);
    EXPECT_EQ(world.Call(Format("InterstitialShowPerTime.CanShowInterstitial {0}", c.level)),
              c.isDue ? "true" : "false")
        << c.level << " after " << c.seconds;
  }
  WriteMember("InterstitialShowPerTime.rules.BlockedLevels", "[51]");
  // Level 51 would be due after 300 seconds, so here it is the block alone that refuses it.
  AdsManager::SetGameTimerCount(1000);
  EXPECT_EQ(world.Call("InterstitialShowPerTime.CanShowInterstitial 51"), "false");
  StaticPlayerPref::SetRemoveAdsActive(true);
  EXPECT_FALSE(EndLevel());
}

TEST_F(AdsTest, CountSecondsInLevelsSinceTheLastOne) {
  auto play = [&](SceneType scene) {
    SceneManagement::SceneLoaded.Raise(scene);
    world.Play(10);
    return std::lround(AdsManager::GetGameTimerCount());
  };
  EXPECT_EQ(play(SceneType::Level), 10);
  // Ten seconds on the map add nothing, and the next level goes on from 10 to 20.
  EXPECT_EQ(play(SceneType::Map), 10);
  EXPECT_EQ(play(SceneType::Level), 20);
  // A rewarded video starts the count anew as well, not just an ad at the end of a level.
  AdsManager::ShowRewardedVideo("Wheel", [] {});
  world.Frames(3);
  EXPECT_LT(AdsManager::GetGameTimerCount(), 1);
  play(SceneType::Level);
  AdsManager::SetGameTimerCount(1000);
  EXPECT_TRUE(EndLevel());
  world.Play(10);
  EXPECT_EQ(AdsManager::GetGameTimerCount(), 0) << "the level is over";
  // At level 19 no ads are due yet, and the ten seconds played there aren't counted.
  StaticPlayerPref::SetCurrentLevel(19);
  EXPECT_LT(play(SceneType::Level), 1);
}

TEST_F(AdsTest, FollowOtherRulesFromTheNextLevelOn) {
  SceneManagement::SceneLoaded.Raise(SceneType::Level);
  world.Play(10);
  FireEventAndRemoteManager::OnFetchCompletedStatic.Raise(true);
  EXPECT_GT(AdsManager::GetGameTimerCount(), 9) << "they are the same";
  // Makes the rules differ from the fetched ones. The fetch then puts the list back to empty, and
  // the count stays at 0 for the rest of this level.
  WriteMember("InterstitialShowPerTime.rules.BlockedLevels", "[51]");
  FireEventAndRemoteManager::OnFetchCompletedStatic.Raise(true);
  EXPECT_EQ(world.Read("InterstitialShowPerTime.rules.BlockedLevels"), "[]");
  world.Play(10);
  EXPECT_EQ(AdsManager::GetGameTimerCount(), 0);
}

TEST_F(AdsTest, AreAskedForLessAndLessOftenWhileThereAreNone) {
  std::vector<long> pauses;
  double last = Time::Now();
  Ads::Instance->LoadFailed.Add(WindowManager::Instance.Get(), [&](AdUnit unit, const std::string&) {
    if (unit == AdUnit::Rewarded) pauses.push_back(std::lround(Time::Now() - std::exchange(last, Time::Now())));
  });
  WriteMember("LocalAds.Refuses", "true");
  AdsManager::ShowRewardedVideo("Wheel", [] {});
  world.Play(200);
  // The first request fails at once, then the pauses double up to 64 and stay there. Together they
  // make 190, so the 200 played hold exactly these eight.
  EXPECT_EQ(pauses, (std::vector<long>{0, 2, 4, 8, 16, 32, 64, 64}));
}

TEST_F(AdsTest, AreAskedForAgainAtALevelsEnd) {
  WriteMember("LocalAds.Refuses", "true");
  AdsManager::SetGameTimerCount(1000);
  // The ad that was loaded before the refusals began can still be shown.
  EXPECT_TRUE(EndLevel());
  world.Play(130);  // by now they are asked for once a minute
  WriteMember("LocalAds.Refuses", "false");
  AdsManager::SetGameTimerCount(1000);
  // Nothing is loaded, so the level ends without an ad, but the call asks for one. The regular
  // retry comes about once a minute, so after 0.2 it can only be this request that brought the ad
  // shown next.
  EXPECT_FALSE(EndLevel());
  world.Play(0.2f);
  EXPECT_TRUE(EndLevel());
}

TEST_F(AdsTest, HoldNobodyUpIfTheyCannotBeShown) {
  AdsManager::SetGameTimerCount(1000);
  WriteMember("LocalAds.FailsWith", "out of order");
  EXPECT_TRUE(EndLevel());
  EXPECT_TRUE(EndLevel()) << "a second tap doesn't lead past it";
  world.Frames(3);
  // Two taps and a failed ad release the game once, not twice and not never. The failed ad isn't
  // counted as shown either.
  EXPECT_EQ(wentOn, 1);
  EXPECT_EQ(StaticPlayerPref::InterstitialAdCount(), 0);
  EXPECT_FALSE(EndLevel()) << "there is none to be had";
}

TEST_F(AdsTest, BringTheOfferToRemoveThemNowAndThen) {
  std::vector<int> offers;
  // The count grows by one with each ad shown, so this ends after 31 of them, one past the last
  // offer expected.
  while (StaticPlayerPref::InterstitialAdCount() < 31)
    if (OffersAfterNextAd()) offers.push_back(StaticPlayerPref::InterstitialAdCount());
  EXPECT_EQ(offers, (std::vector{3, 8, 15, 30}));
}

TEST_F(AdsTest, BringTheOfferLateIfTheOneBeforeCameOnTheMap) {
  // The next ad is the third, which would bring the offer. As it shows outside a level's end, the
  // offer waits for the fourth and doesn't come again with the fifth.
  StaticPlayerPref::SetInterstitialAdCount(2);
  AdsManager::ShowInterstitialPausing();
  world.Play(0.5f);
  EXPECT_EQ(StaticPlayerPref::InterstitialAdCount(), 3);
  EXPECT_FALSE(IsOffered());
  EXPECT_TRUE(OffersAfterNextAd());
  EXPECT_FALSE(OffersAfterNextAd());
}

TEST_F(AdsTest, SpareSomeSegmentsTheOffer) {
  int segment = 5;
  LevelAnalytics::CurrentSegmentID.Add(WindowManager::Instance.Get(), [&] { return segment; });
  for (segment = 4; segment <= 7; ++segment) {
    // Set back in each round so that the next ad is again the third. Segments 4 and 7 then get the
    // offer, while 5 and 6 are spared.
    StaticPlayerPref::SetInterstitialAdCount(2);
    EXPECT_EQ(OffersAfterNextAd(), segment == 4 || segment == 7) << segment;
  }
}

TEST_F(AdsTest, AreReportedWhenTheyShowAndWhenTheyEarn) {
  // A milestone that was never reported has no entry, which counts as 0 here.
  auto told = [&](Milestone milestone) {
    auto token = AttributionTokens::Of(milestone);
    bool isTold = world.Read("LocalAttribution.Counts").find(token) != std::string::npos;
    return isTold ? std::stoi(world.Read("LocalAttribution.Counts." + token)) : 0;
  };
  // The counts run on from row to row: "win" adds two and "winExit" one after wins, "failedExit"
  // adds one and "failed" two after losses.
  const struct {
    const char* name;
    int afterWin, afterLoss;
  } cases[] = {{"win", 2, 0}, {"winExit", 3, 0}, {"failedExit", 3, 1}, {"failed", 3, 3}};
  for (auto& c : cases) {
    AdsManager::SetGameTimerCount(1000);
    EXPECT_TRUE(AdsManager::TryShowInterstitial("Level", c.name, [] {}));
    world.Play(0.5f);
    // The third of these ads can bring the offer, which would otherwise stay open into the next
    // round.
    WindowManager::Instance->CloseAllWindows();
    world.Play(0.5f);
    EXPECT_EQ(told(Milestone::InterstitialAfterWin), c.afterWin) << c.name;
    EXPECT_EQ(told(Milestone::InterstitialAfterLoss), c.afterLoss) << c.name;
  }
  AdsManager::ShowInterstitialPausing();
  world.Play(0.5f);
  EXPECT_EQ(told(Milestone::InterstitialOnReturn), 1);
  EXPECT_EQ(told(Milestone::InterstitialAfterLoss), 3) << "it belongs to no level";
}
