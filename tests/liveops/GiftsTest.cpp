/*
 * Checks the gifts a player gets without playing: the daily calendar, the gifts waiting on the
 * map, and the window that pays them. Most tests follow one path: set the mocked time and stored
 * values, load the gifts, raise a scene event where one is needed, then read what is due or owed.
 * A restart drops the running game but keeps what is stored, so tests use it to tell what lasts
 * from what belongs to one run. After a restart Open() has to be called again before any gift can
 * be found.
 */
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "engine/Storage.h"
#include "engine/Test.h"
#include "foundation/common/VersionChangeDetector.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/time/DefaultDateTimeNowProvider.h"
#include "level/hud/GameUIManager.h"
#include "liveops/gifts/DailyRewardManager.h"
#include "liveops/gifts/GiftPopup.h"
#include "liveops/gifts/MapGift.h"

using Key = PlayerPrefsEnums;
using Gifts = std::vector<GiftAmount>;
using enum GiftType;

struct GiftsTest : testing::Test {
  TestWorld world;
  // Times in the tests are offsets from this instant; SetTime({}) returns to it.
  const DateTime now{2026, 12, 18, 11, 0, 0, DateTime::Kind::Utc};

  GiftsTest() { SetTime({}); }
  void SetTime(TimeSpan later) { DefaultDateTimeNowProvider::Instance->Mock(now + later); }
  void Open() { world.Load(R"({ "use": "liveops/gifts/Gifts" })"); }
  // The calendar looks anew at what is due when the map gets the focus, so tests call this after
  // changing the time or level.
  void Visit() { SceneManagement::SceneFocused.Raise(SceneType::Map); }
  static int Coins() { return PlayerPrefsManager::GetPrefValue<int>(Key::coinTotal); }
  static DailyRewardManager& Calendar() { return *DailyRewardManager::Instance; }
  // Searches the loaded gifts by name, so Open() must have run and the name must be one of theirs.
  static Ref<MapGift> Find(std::string_view name) {
    auto all = MapGifts::Instance->object->GetAll<MapGift>();
    return *std::ranges::find(all, name, [](auto& gift) { return std::string_view(gift->Name); });
  }
  static Gifts Due(std::string_view name) { return Find(name)->Due(); }
};

// --- the calendar
TEST_F(GiftsTest, OneOfTheCalendarIsDueADayAfterTheLast) {
  // A claim opens the next day from 24 hours on and until just before 48: 1439 minutes give -1 for
  // none, 2879 give day 3, and 2880 begin again at day 0. A claim that lies in the future also
  // gives -1.
  const struct {
    TimeSpan sinceClaim;
    int day;
  } cases[] = {{TimeSpan::Hours(-24), -1}, {TimeSpan::Minutes(24 * 60 - 1), -1},
               {TimeSpan::Hours(24), 3},   {TimeSpan::Minutes(48 * 60 - 1), 3},
               {TimeSpan::Hours(48), 0},   {TimeSpan::Days(900), 0}};
  Open();
  for (auto& c : cases) {
    Calendar().UpdateLastRewardTime(now - c.sinceClaim);
    PlayerPrefsManager::SetPrefValue(Key::nextDailyRewardIndex, 3);
    EXPECT_EQ(DailyRewardManager::NextDailyRewardIndex(), c.day) << c.sinceClaim.TotalMinutes();
  }
}

TEST_F(GiftsTest, TheCalendarBeginsWithItsLevelAndPassesByWhatItLacks) {
  Open();
  StaticPlayerPref::SetLastOpenedLevel(8);
  Visit();
  EXPECT_FALSE(Calendar().IsRewardReady);
  StaticPlayerPref::SetLastOpenedLevel(9);
  Visit();
  EXPECT_TRUE(Calendar().IsRewardReady);
  EXPECT_EQ(Calendar().DailyRewardIndex, 0);
  EXPECT_EQ(PlayerPrefsManager::GetPrefValue<std::string>(Key::lastDailyRewardTimestamp), "-62135596800");
  Calendar().UpdateLastRewardTime(now - TimeSpan::Days(1));
  // The days of the week's list go from 0 to 6, so 7 points past its end and nothing may be
  // offered.
  PlayerPrefsManager::SetPrefValue(Key::nextDailyRewardIndex, 7);
  Visit();
  EXPECT_FALSE(Calendar().IsRewardReady) << "the list has become shorter";
}

TEST_F(GiftsTest, AClaimIsForTheDayThatIsShown) {
  StaticPlayerPref::SetLastOpenedLevel(9);
  Open();
  for (int day = 0; day < 8; ++day) {
    SetTime(TimeSpan::Hours(25 * day));
    Visit();
    // Day 7 of the loop is the first of the list again, as 7 % 7 = 0.
    ASSERT_EQ(Calendar().DailyRewardIndex, day % 7);
    SetTime(TimeSpan::Hours(25 * day + 24));  // the window is open until there would be another
    // The second press must pay nothing, so exactly one coin is added to those owed per round.
    for (int presses = 0; presses < 2; ++presses) Calendar().GivePlayerAward({{Coin, 1}});
    EXPECT_EQ(Goods::AmountOwed(Coin), day + 1);
    EXPECT_EQ(PlayerPrefsManager::GetPrefValue<int>(Key::nextDailyRewardIndex), (day + 1) % 7);
    // The claim was made at 25 * day + 24, only an hour before the next round. Dating it back to
    // the visit puts 25 hours between them, which makes the next day due without losing the row.
    Calendar().UpdateLastRewardTime(now + TimeSpan::Hours(25 * day));
  }
}

TEST_F(GiftsTest, PastDaysAreShownAsTheyWereGiven) {
  StaticPlayerPref::SetLastOpenedLevel(9);
  Open();
  Visit();
  // The changed amount stands for a day whose reward no longer matches the economy, where the
  // first day has 40 coins.
  Calendar().DailyReward.coin = 77;  // of an economy that has been replaced since
  Calendar().GivePlayerAward({{Coin, 77}});
  world.Restart();
  SetTime(TimeSpan::Hours(24));
  Open();
  Visit();
  // Day 0 comes from what was stored at the claim, and day 3, still to come, from the present
  // economy.
  EXPECT_EQ(Calendar().RewardsToDisplay()[0].coin, 77);
  EXPECT_EQ(Calendar().RewardsToDisplay()[3].coin, 80);
  SetTime(TimeSpan::Hours(48));
  Visit();
  EXPECT_EQ(Calendar().RewardsToDisplay()[0].coin, 40) << "the days begin anew";
  // An unreadable record must not cost the window its list; all seven days are still there.
  Files::Write("dailyRewards", "damaged");
  EXPECT_EQ(Calendar().RewardsToDisplay().size(), 7u);
}

TEST_F(GiftsTest, AServersListMayGoOnAfterTheWeek) {
  auto economy = EditorClassInitializer::Instance->Economy();
  auto& days = economy.conceptSources[0].dailyReward;
  days.resize(9);
  days[8].coin = 999;
  EditorClassInitializer::Instance->TakeEconomy(ToJson(economy));
  StaticPlayerPref::SetLastOpenedLevel(9);
  Open();
  Calendar().UpdateLastRewardTime(now - TimeSpan::Days(1));
  // Index 8 is the ninth day, the last that resize(9) made. The window has seven places, so the
  // day that is due takes the last of them.
  PlayerPrefsManager::SetPrefValue(Key::nextDailyRewardIndex, 8);
  Visit();
  auto shown = Calendar().RewardsToDisplay();
  EXPECT_EQ(shown.size(), 7u);
  EXPECT_EQ(shown.back().coin, 999) << "what the window shows is what it gives";
}

TEST_F(GiftsTest, AClaimNeedsNoRoomOnTheDisk) {
  StaticPlayerPref::SetLastOpenedLevel(9);
  // A file below "dailyRewards" takes up that name as a folder, so the record of claimed days
  // can't be stored under it.
  Files::Write("dailyRewards/in the way", "");  // nothing can be written there, as on a full disk
  Open();
  Visit();
  Calendar().GivePlayerAward({{Coin, 40}});
  EXPECT_FALSE(Calendar().IsRewardReady);
  EXPECT_EQ(Goods::AmountOwed(Coin), 40);
  SetTime(TimeSpan::Hours(24));
  Visit();
  EXPECT_EQ(Calendar().DailyRewardIndex, 1);
}

TEST_F(GiftsTest, AClaimWithTheClockAheadCountsFromNow) {
  const auto year = TimeSpan::Days(365);
  StaticPlayerPref::SetLastOpenedLevel(9);
  SetTime(year);
  Open();
  Visit();
  Calendar().GivePlayerAward({{Coin, 40}});
  SetTime({});
  // The stored claim now lies a year ahead. This visit must offer nothing, yet a day later the
  // next reward is due, not after a year.
  Visit();
  EXPECT_FALSE(Calendar().IsRewardReady);
  SetTime(TimeSpan::Hours(24));
  Visit();
  EXPECT_EQ(Calendar().DailyRewardIndex, 1);
}

// --- gifts that wait on the map
TEST_F(GiftsTest, WhoWasAwayForLongerGetsMore) {
  // Longer absences reach higher steps, from 50 coins after 25 hours to 400 after 30 days. A claim
  // also blocks the gift for a day: 01:00 on the 18th is 10 hours before now and gives none, 05:00
  // on the 17th is 30 hours before and gives 50. A claim time that can't be read gives none.
  const struct {
    double hoursAway;
    const char* lastClaim;
    int coins;
  } cases[] = {{23, "", 0},
               {25, "", 50},
               {4 * 24, "", 100},
               {6 * 24, "", 200},
               {30 * 24, "", 400},
               {25, "2026-12-18T01:00:00.0000000Z", 0},
               {25, "2026-12-17T05:00:00.0000000Z", 50},
               {25, "yesterday", 0}};
  for (auto& c : cases) {
    world.Restart();
    // An unclaimed absence stays in storage and the longest one counts, so without this a case
    // would be mixed with the ones before it.
    Storage::DeleteAll();
    SetTime({});
    StaticPlayerPref::SetExitDateTime(now - TimeSpan::Hours(c.hoursAway));
    Storage::Set("WelcomeBackGiftLastClaim", c.lastClaim);
    Open();
    auto gifts = Due("WelcomeBackGift");
    EXPECT_EQ(gifts.empty() ? 0 : gifts[0].amount, c.coins) << c.hoursAway << " " << c.lastClaim;
  }
}

TEST_F(GiftsTest, AWelcomeIsForOneAbsenceAndComesOnceARun) {
  StaticPlayerPref::SetExitDateTime(now - TimeSpan::Hours(25));
  Open();
  Find("WelcomeBackGift")->MarkAsGiven(Due("WelcomeBackGift"));
  EXPECT_EQ(world.Call("WelcomeBackGiftManager.IsClaimedIn24Hours"), "true");
  SetTime(TimeSpan::Hours(25));
  auto restart = [&](double hoursAway) {
    world.Restart();
    SetTime(TimeSpan::Hours(25));
    // With the time at 25 hours, restart(1) puts the exit at hour 24 and restart(24) at hour 1.
    // The claim is 25 hours old in both, so only the absence decides.
    StaticPlayerPref::SetExitDateTime(now + TimeSpan::Hours(25 - hoursAway));
    Open();
  };
  restart(1);
  EXPECT_TRUE(Due("WelcomeBackGift").empty()) << "the player was away for an hour only";
  restart(24);
  EXPECT_FALSE(Due("WelcomeBackGift").empty());
  Find("WelcomeBackGift")->MarkAsGiven(Due("WelcomeBackGift"));
  Storage::Set("WelcomeBackGiftDays", 1);  // away once more, without a restart
  // This is 25 hours after the second claim, so the day's wait is over; what still holds the gift
  // back is that this run has already given one.
  SetTime(TimeSpan::Hours(50));
  EXPECT_TRUE(Due("WelcomeBackGift").empty());
}

TEST_F(GiftsTest, TheLongestAbsenceCountsUntilItsWelcomeIsClaimed) {
  // The second start follows an absence of a day, worth 50 by itself, but the unclaimed four days
  // still give 100.
  for (int daysAway : {4, 1}) {
    world.Restart();
    SetTime({});
    StaticPlayerPref::SetExitDateTime(now - TimeSpan::Days(daysAway));
    Open();
    EXPECT_EQ(Due("WelcomeBackGift").at(0).amount, 100) << daysAway;
  }
}

TEST_F(GiftsTest, ATesterIsWelcomedAfterTheAbsenceThatHeSets) {
  StaticPlayerPref::SetIsTestUser(true);
  Open();
  // The exit time is changed after loading, so it takes the scene event below for the absence to
  // count.
  StaticPlayerPref::SetExitDateTime(now - TimeSpan::Days(4));
  SceneManagement::SceneLoaded.Raise(SceneType::Map);
  EXPECT_EQ(Due("WelcomeBackGift").at(0).amount, 100);
}

TEST_F(GiftsTest, AnAbsenceCountsOnceAlsoIfTheGameCrashes) {
  StaticPlayerPref::SetExitDateTime(now - TimeSpan::Days(4));
  Open();
  Find("WelcomeBackGift")->MarkAsGiven(Due("WelcomeBackGift"));
  // The stored exit time is still four days before the first start. An hour after the claim
  // nothing is due, and after 25 hours the gift is 50 coins, not the 100 of the old absence.
  for (auto [hours, coins] : {std::pair{1, 0}, {25, 50}}) {  // without a farewell in between
    world.Restart();
    SetTime(TimeSpan::Hours(hours));
    Open();
    auto gifts = Due("WelcomeBackGift");
    EXPECT_EQ(gifts.empty() ? 0 : gifts[0].amount, coins) << "a day at most";
  }
}

TEST_F(GiftsTest, AWelcomeWithTheClockAheadIsNotTheLast) {
  SetTime(TimeSpan::Days(365));
  StaticPlayerPref::SetExitDateTime(now);
  Open();
  Find("WelcomeBackGift")->MarkAsGiven(Due("WelcomeBackGift"));
  // The stored claim lies a year ahead in both rounds. With no absence nothing is due, but four
  // days away bring the gift in spite of that claim.
  for (int days : {0, 4}) {
    world.Restart();
    SetTime(TimeSpan::Days(days));
    StaticPlayerPref::SetExitDateTime(now);
    Open();
    EXPECT_EQ(Due("WelcomeBackGift").empty(), days == 0);
  }
}

TEST_F(GiftsTest, AnUpdateIsThankedForOnce) {
  auto current = VersionChangeDetector::CurrentVersion();
  // The gift needs both the flag and another version than the current one. The flag stays set only
  // while the gift is due; with the current version stored, it is cleared.
  for (auto& [isUpdated, before] : {std::pair{1, std::string("0.1")}, {1, current}, {0, std::string("0.1")}}) {
    world.Restart();
    PlayerPrefsManager::SetPrefValue(Key::gameIsUpdated, isUpdated);
    PlayerPrefsManager::SetPrefValue(Key::LastAppVersion, before);
    Open();
    SceneManagement::SceneLoaded.Raise(SceneType::Map);
    bool isDue = isUpdated == 1 && before != current;
    EXPECT_EQ(Due("UpdateGift").size(), isDue ? 3u : 0u) << isUpdated << before;
    EXPECT_EQ(PlayerPrefsManager::GetPrefValue<int>(Key::gameIsUpdated), isDue);
  }
}

TEST_F(GiftsTest, OldCoinsAreCutToATenthOnce) {
  // In the second session 2345 coins become 235 and 11 become 1, while 10 stay as they are. In the
  // first session nothing is cut and no gift waits.
  const struct {
    int sessions, won, before, after, gift;
  } cases[] = {{2, 120, 2345, 235, 350}, {2, 120, 10, 10, 15}, {2, 120, 11, 1, 1},     {2, 120, 0, 0, 0},
               {2, 1000, 50, 5, 1200},   {2, 0, 990, 99, 260}, {1, 120, 2345, 2345, 0}};
  for (auto& c : cases) {
    world.Restart();
    Storage::DeleteAll();
    PlayerPrefsManager::SetPrefValue(Key::sessionCount, c.sessions);
    PlayerPrefsManager::SetPrefValue(Key::coinTotal, c.before);
    StaticPlayerPref::SetLastOpenedLevel(c.won);
    // The second start must find the coins already cut: 235 must not shrink again, and the
    // unclaimed gift must keep its amount.
    for (int starts = 0; starts < 2; ++starts) {
      world.Restart();
      Open();
      world.Frames();
      EXPECT_EQ(Coins(), c.after) << c.before;
      auto gifts = Due("ConceptGift");
      EXPECT_EQ(gifts.empty() ? 0 : gifts[0].amount, c.gift) << c.before;
    }
  }
}

// --- their window
struct OddGift : MapGift {
  // Uses the welcome gift's window and rule, but has its own name, under which its goods are owed.
  OddGift() : MapGift("Odd", &GameWindows::welcomeBackGiftPopup, &InOutRules::welcomeGiftBackInOutRule) {}
  Gifts Due() const override { return {{Coin, 5}, {FreePlay, 2}, {CrossRocket, 1}, {Rake, 1}}; }
  void MarkAsGiven(const Gifts&) override { ++given; }
  // Static, so it outlives a test's world; the GiftWindow fixture sets it to zero.
  static inline int given = 0;
};
DESCRIBE(OddGift)

struct GiftWindow : GiftsTest {
  Ref<Object> window;
  GiftWindow() {
    Template("app/LastingRoot").Create();
    world.Play(1);
    OddGift::given = 0;
    auto& windows = *WindowManager::Instance;
    window = windows.welcomeBackGiftPopup;
    // The popup gets its gift before it opens, so it has something to show from the first frame.
    window->Get<GiftPopup>()->gift = world.Load<OddGift>(R"({ "OddGift": {} })");
    windows.OpenWindow(window, WindowOpenOrders::TopPriority);
    world.Play(1);
  }
};

TEST_F(GiftWindow, PaysAlsoWhatHasNoPlaceInItAndLeaves) {
  // Both presses come before any frame is played, and still the gift is marked only once.
  for (int presses = 0; presses < 2; ++presses) window->Get<GiftPopup>()->ClaimGifts();
  world.Play(8);
  EXPECT_EQ(OddGift::given, 1);
  EXPECT_EQ(Coins(), 5);
  EXPECT_EQ(PlayerPrefsManager::GetPrefValue<int>(Key::rakeAmount), 1);
  EXPECT_TRUE(Goods::Owed("Odd").empty());
  EXPECT_FALSE(window->IsActive());
}

TEST_F(GiftWindow, GivesOnceWhenAnotherHidesIt) {
  auto& windows = *WindowManager::Instance;
  EXPECT_FALSE(windows.CloseWindow(window, 0, false, WindowEnd::BackKey)) << "it stays until all have flown";
  windows.DisplayNextWindow(false);
  // Hiding the window and showing it again comes before the claim, and together they may pay only
  // once.
  window->SetActive(false);
  world.Frames(3);
  window->SetActive(true);
  window->Get<GiftPopup>()->ClaimGifts();
  world.Play(8);
  EXPECT_EQ(OddGift::given, 1);
  EXPECT_EQ(Coins(), 5);
  EXPECT_FALSE(window->IsActive());
}

TEST_F(GiftWindow, KeepsTheCoinsLitWithoutTheWayToTheStore) {
  auto& windows = *WindowManager::Instance;
  windows.CloseWindow(window);
  // No frame lies between closing and opening, so the closing window's clean-up must not undo what
  // the new one sets on the coins.
  windows.OpenWindow(windows.updateGiftPopup, WindowOpenOrders::TopPriority);  // while the other moves out
  world.Play(1);
  auto coins = GameUIManager::Instance->MapTopCoinImage->Parent();
  // The first round looks at the open window and then closes everything; the second checks that
  // the coins are back to normal at once, with no frame played.
  for (bool isOpen : {true, false}) {
    EXPECT_EQ(coins->Get<Group>()->IsSorted, isOpen);
    EXPECT_EQ(coins->Get<Group>()->TakesTouches, !isOpen);
    EXPECT_EQ(coins->Child("Plus")->IsActive(), !isOpen);
    windows.CloseAllWindows();
  }
}

TEST_F(GiftWindow, LeavesTheGiftWaitingWhenCodeClosesIt) {
  // Unlike the back key, this does close the window, and the gift is not marked as given.
  WindowManager::Instance->CloseAllWindows();
  world.Play(3);
  EXPECT_EQ(OddGift::given, 0);
}
