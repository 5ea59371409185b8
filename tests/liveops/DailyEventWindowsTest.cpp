/*
 * Checks the daily event's windows in a simulated world: the text for the time left, the payment
 * of claimed gifts, and the title once another event has begun. Frames and clock are moved by
 * hand, so a check reads the state that a stretch of played time has led to. The fixture builds
 * the app's root and names the scene before a test asks for the window manager. Rounds of a loop
 * share one world, so stock and time carry over from one to the next.
 */
#include "app/flyins/GiftStock.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "liveops/events/daily/NewDailyEventController.h"
#include "liveops/events/daily/view/EventLook.h"
#include "liveops/events/daily/view/NewDailyEventPopupBar.h"

using enum GiftType;

// The two largest units are shown and the rest is cut off, not rounded: 1 day 3:59:59 gives "1d
// 03h". Below zero the text stays at "00m 00".
TEST(DailyEventBar, SaysHowLongTheEventGoesOn) {
  TestWorld world;
  struct Case {
    int days, hours, minutes, seconds;
    std::string text;
  };
  for (auto& [days, hours, minutes, seconds, text] : std::vector<Case>{{1, 3, 59, 59, "1d 03h"},
                                                                       {1, 0, 0, 0, "1d 00h"},
                                                                       {0, 23, 59, 59, "23h 59m"},
                                                                       {0, 1, 0, 0, "01h 00m"},
                                                                       {0, 0, 45, 7, "45m 07"},
                                                                       {0, 0, 0, -3, "00m 00"}}) {
    auto left = TimeSpan::Days(days) + TimeSpan::Hours(hours) + TimeSpan::Minutes(minutes) + TimeSpan::Seconds(seconds);
    EXPECT_EQ(NewDailyEventPopupBar::TimeText(left), text);
  }
}

struct DailyEventWindows : testing::Test {
  TestWorld world;
  DailyEventWindows() {
    Template("app/LastingRoot").Create();
    Scenes::Active()->Name = "Map0";
    world.Frames(2);
  }
};

// As many kinds as there are, more than the window has places for.
TEST_F(DailyEventWindows, GiveEachGiftOnceHoweverTheyClose) {
  auto& windows = *WindowManager::Instance;
  auto window = windows.dailyEventRewardsClaimPopup;
  // SingleLife is owed with an amount of 0, and neither it nor UnlimitedBomb is looked at in the
  // stock check below.
  static constexpr GiftType kinds[] = {Coin, Rocket,      Bomb,     Disco,      Pickaxe,
                                       Rake, Paintbucket, FreePlay, SingleLife, UnlimitedBomb};
  auto claim = [&] { world.Call("NewDailyEventClaimPopup.ClaimGifts"); };
  const std::pair<const char*, Function<void()>> ways[] = {
      {"two taps", [&] { claim(), claim(); }},
      {"the back key", [&] { windows.CloseWindow(window, 0, false, WindowEnd::BackKey); }},
      {"the back key after a tap",
       [&] { claim(), world.Play(0.5f), windows.CloseWindow(window, 0, false, WindowEnd::BackKey); }},
      {"another window on top",
       [&] { claim(), world.Play(0.3f), window->SetActive(false), world.Play(1), window->SetActive(true); }}};
  int times = 0;
  for (auto& [name, close] : ways) {
    // Stock adds up over the rounds: in the third there are 20 coins before the claim and 30 after
    // it.
    ++times;
    std::vector<GiftAmount> gifts;
    for (auto kind : kinds) gifts.push_back({kind, kind == SingleLife ? 0 : 10});
    Goods::OweUntilSettled(NewDailyEventController::Gifts, gifts);
    auto opening = windows.OpenWindow(window, WindowOpenOrders::TopPriority);
    world.Play(1);
    EXPECT_EQ(GiftStock::Of(Coin), 10 * (times - 1)) << "not before it is claimed: " << name;
    close();
    world.Play(15);
    EXPECT_TRUE(opening.IsDone()) << name;
    for (auto kind : {Coin, Rocket, Bomb, Disco, Pickaxe, Rake, Paintbucket, FreePlay})
      EXPECT_EQ(GiftStock::Of(kind), 10 * times) << name << ": " << NameOf(kind);
    Goods::Settle(NewDailyEventController::Gifts);
    EXPECT_TRUE(Goods::Owed(NewDailyEventController::Gifts).empty()) << name;
    // Nothing is owed any more, so this must add nothing; a second payment would show in the coin
    // check that opens the next round.
    Goods::Give(NewDailyEventController::Gifts);
  }
}

TEST_F(DailyEventWindows, TurnToTheEventThatBeginsMeanwhile) {
  StaticPlayerPref::SetLastOpenedLevel(30);
  world.Play(5);
  auto& windows = *WindowManager::Instance;
  for (auto window : {windows.dailyEventTarget, windows.dailyEventRewards}) {
    windows.OpenWindow(window, WindowOpenOrders::TopPriority);
    world.Play(1);
    auto title = window->Child("Title")->Get<Label>()->Key;
    EXPECT_EQ(title, EventLook::Current().Title);
    // No frame is played after the day has passed, so the open window must have its new title at
    // once.
    DeviceClock::Pass(TimeSpan::Days(1));
    // If both days had the same title, the next check would pass without any change.
    EXPECT_NE(EventLook::Current().Title, title);
    EXPECT_EQ(window->Child("Title")->Get<Label>()->Key, EventLook::Current().Title);
    windows.CloseWindow(window);
    world.Play(1);
  }
}
