/*
 * Checks what the life bar and the life shop show while lives change in the controller. The
 * fixture sets the clock, loads the views and takes the bar from the real top bar; tests then
 * change lives or time and read the bar's text after a little play. Shop tests also load the popup
 * and look at its button, its price and the lives and coins after its use.
 */
#include "analytics/LevelAnalytics.h"
#include "engine/DateTime.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/time/TimeUtilities.h"
#include "liveops/events/LifeController.h"
#include "liveops/events/LifeShopPopup.h"
#include "liveops/events/LifeViewConnectionController.h"

struct LifeViews : testing::Test {
  TestWorld world;
  Ref<LifeBarView> bar;

  LifeViews() {
    DeviceClock::Set(DateTime(2026, 12, 18, 11));
    world.Load(R"({ "LifeView": {}, "LifeViewConnectionController": {} })");
    bar = world.Load<LifeBarView>(R"({ "use": "map/home/TopBar" })");
    world.Frames();
  }
  // Plays 1.1 seconds before it reads, so the countdown has moved on; that is why tests compare
  // only the start of a running time. A hidden count reads as "unlimited".
  std::string Shown() {
    world.Play(1.1f);
    auto count = bar->singleLifeCount;
    return (count->object->IsActive() ? count->Shown() : "unlimited") + " " + bar->counter->Shown();
  }
  static void Spend(int lives) {
    while (lives-- > 0) LifeController::Instance->TrySpendLife();
  }
};

TEST_F(LifeViews, CountDownToTheNextOne) {
  EXPECT_EQ(Shown(), "5 FULL");
  Spend(2);
  DeviceClock::Advance(TimeSpan::Seconds(649));
  // 900 - 649 = 251 seconds are left, a little over 4 minutes.
  EXPECT_EQ(Shown().substr(0, 5), "3 04:");
  DeviceClock::Advance(TimeSpan::Minutes(5));
  EXPECT_EQ(Shown().substr(0, 4), "4 14");
  DeviceClock::Advance(TimeSpan::Minutes(15));
  EXPECT_EQ(Shown(), "5 FULL");
}

TEST_F(LifeViews, KnowWhatCameBackWhileTheGameWasClosed) {
  Spend(1);
  world.Restart();
  DeviceClock::Set(DateTime(2026, 12, 18, 12));
  world.Load(R"({ "LifeView": {} })");
  world.Frames(2);
  // Reads the stored field and not LifeAmount(), so the loaded view must have brought it up to
  // date within two frames.
  EXPECT_EQ(LifeController::Instance->Life, 5);
}

TEST_F(LifeViews, SayHowLongLivesAreUnlimited) {
  LifeController::Instance->AddUnlimitedLife(1);
  EXPECT_EQ(Shown().substr(0, 14), "unlimited 00:5");
  DeviceClock::Advance(TimeSpan::Minutes(1));
  EXPECT_EQ(Shown(), "5 FULL");
  EXPECT_EQ(TimerText(TimeSpan::Seconds(59 * 60 + 59)), "59:59");
  EXPECT_EQ(TimerText(TimeSpan::Seconds(2 * 3600 + 3 * 60 + 9)), "2:03:09");
  EXPECT_EQ(TimerText(TimeSpan::Hours(25)), "25:00:00");
  // 30000 days are 2592000000 seconds, above the 2147483647 of a 32-bit int. Hours go on past 24
  // and are not turned into days.
  EXPECT_EQ(TimerText(TimeSpan::Days(30000)), "720000:00:00") << "more seconds than an int holds";
}

TEST_F(LifeViews, StandStillWhileLivesFlyIn) {
  Spend(3);
  EXPECT_EQ(Shown()[0], '2');
  RewardSlots::SetLifeAutoUpdate.Raise(false);
  LifeController::Instance->AddLife(3);
  // The controller already has 5, but with automatic updates off the bar keeps its 2 until
  // ShowLives tells it another number.
  EXPECT_EQ(Shown()[0], '2');
  RewardSlots::ShowLives.Raise(LifeData{4, 0, false});
  EXPECT_EQ(Shown()[0], '4');
  RewardSlots::SetLifeAutoUpdate.Raise(true);
  EXPECT_EQ(Shown(), "5 FULL");
}

TEST_F(LifeViews, ComeForAVideoOnlyWhereTheSegmentAllowsIt) {
  struct Segment : Entity {
    int id = 0;
  } segment;
  LevelAnalytics::CurrentSegmentID.Add(&segment, [&] { return segment.id; });
  LevelAnalytics::FreeLevelAtMenuPlay.Add(&segment, [] { return true; });
  WriteMember("LocalAds.Length", "0.1");
  world.Load(R"({ "WindowManager": {}, "AdsManager": {} })");
  Spend(4);
  auto shop = world.Load<LifeShopPopup>(R"({ "use": "liveops/events/LifeShop" })");
  auto isOffered = [&] {
    // Lets the shop hear of the present lives and segment before its button is read.
    LifeView::Instance->InvokeEvents();
    return shop->rewardedVideoButton->IsActive();
  };
  world.Play(3);
  segment.id = 1;
  EXPECT_FALSE(isOffered()) << "one is left";
  Spend(1);
  EXPECT_TRUE(isOffered());
  segment.id = 0;
  EXPECT_FALSE(isOffered());
  // Called directly, since the button is hidden for this segment; the life is paid and the shop
  // closes all the same.
  shop->WatchVideo();
  world.Play(1);
  EXPECT_EQ(LifeController::Instance->LifeAmount(), 1);
  EXPECT_FALSE(shop->object->IsActive());
}

TEST_F(LifeViews, AreFilledUpOnceForExactlyThePrice) {
  auto coins = [] { return PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal); };
  world.Load(R"({ "WindowManager": {} })");
  auto shop = world.Load<LifeShopPopup>(R"({ "use": "liveops/events/LifeShop" })");
  Spend(3);
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, 74);
  shop->Buy();
  EXPECT_EQ(coins(), 74);
  EXPECT_EQ(LifeController::Instance->LifeAmount(), 2);
  // Enough for two purchases at 75, so a second Buy() that charged again would leave 0 and not 75.
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, 150);
  EditorClassInitializer::Instance->TakeLifeShop(R"({ "price": 100 })");
  EXPECT_EQ(shop->buyButtonText->Text, "75") << "a new price comes late, and holds for the next time";
  shop->Buy();
  shop->Buy();
  EXPECT_EQ(coins(), 75);
  EXPECT_EQ(LifeController::Instance->LifeAmount(), 5);
}
