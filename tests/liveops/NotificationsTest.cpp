/*
 * Checks which local notifications are scheduled, when they come and what they say, by reading the
 * list that the test world keeps in place of the device's. The fixture sets a fixed moment, a high
 * level and the player's consent, without which nothing would be scheduled. Each test then moves
 * the clock, the level or the lives, calls the managers and compares the list as ToCome() writes
 * it. That text follows the order of scheduling, not of time, so the order of calls in a test
 * matters.
 */
#include <regex>

#include "engine/Storage.h"
#include "engine/Test.h"
#include "engine/world/World.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "liveops/events/LifeController.h"
#include "liveops/notifications/MobileNotification.h"
#include "liveops/notifications/NotificationManager.h"

struct Notified : testing::Test {
  TestWorld world;
  Notified() {
    SetTime("2026-12-10T10:00:00Z");
    // High enough for the kinds that wait for a level; the last test shows where these begin.
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::lastOpenedLevel, 60);
    MobileNotification::Switch(true);
  }
  static void SetTime(const char* utc) { DeviceClock::Set(DateTime::FromText(utc)); }
  // Ids and minutes until they come.
  std::string ToCome() {
    // Each entry becomes "id:minutes" and a blank, so a reminder with id 2 in two hours reads
    // "2:120 ". Times are taken to UTC first, so the zone of the device doesn't change the
    // minutes, and parts of a minute are cut off.
    std::string all;
    int count = std::stoi(world.Read("LocalNotifications.Scheduled.Count"));
    for (int i = 0; i < count; ++i) {
      auto one = Format("LocalNotifications.Scheduled.{0}.", i);
      auto time = DateTime::FromText(world.Read(one + "time"));
      all += Format("{0}:{1} ", world.Read(one + "id"), int((time.ToUtc() - DeviceClock::UtcNow()).TotalMinutes()));
    }
    return all;
  }
};

TEST_F(Notified, EachKindHasOnePlace) {
  // A zone other than UTC shows up a mix of local time and UTC, which would move the times by 300
  // minutes.
  DeviceClock::SetZone(TimeSpan::Hours(-5));
  NotificationManager::SetDailyRewardNotification(3600);
  // Scheduling the same kind again replaces the first, so only the one in 7200 seconds, 120
  // minutes, is left. The harvest called with 0 comes after an hour, while 600 further down gives
  // ten minutes.
  NotificationManager::SetDailyRewardNotification(7200);
  NotificationManager::SendHarvestAvailableNotificationAfterHarvest(0);
  EXPECT_EQ(ToCome(), "2:120 0:60 ");
  DeviceClock::Advance(TimeSpan::Hours(1));
  EXPECT_EQ(world.Call("LocalNotifications.CountOf channelHarvest"), "1");
  EXPECT_EQ(world.Read("LocalNotifications.Shown.Count"), "1");
  NotificationManager::SendHarvestAvailableNotificationAfterHarvest(600);
  EXPECT_EQ(ToCome(), "2:60 0:10 ") << "one that was shown doesn't stand in the way";
  EXPECT_EQ(world.Read("LocalNotifications.Shown.Count"), "0");
  // The count for a channel outlives a restart: one harvest was shown before it and the second
  // comes after it, which makes 2.
  world.Restart();
  DeviceClock::Advance(TimeSpan::Minutes(10));
  EXPECT_EQ(world.Call("LocalNotifications.CountOf channelHarvest"), "2");
}

TEST_F(Notified, SayWhatTheyCount) {
  const struct {
    NotificationName name;
    int levels;
    const char *title, *text;
  } cases[] = {
      {NotificationName::Harvest_CountDown, 1, "", "1 level"},
      {NotificationName::Harvest_CountDown, 3, "", "3 levels"},
      {NotificationName::LifeFull, 0, "Tumbix", ""},
  };
  for (auto& c : cases) {
    MobileNotification::SendNotification(c.name, DeviceClock::Now() + TimeSpan::Hours(1), c.levels);
    auto title = world.Read("LocalNotifications.Scheduled.0.title");
    auto text = world.Read("LocalNotifications.Scheduled.0.text");
    EXPECT_NE(title.find(c.title), title.npos) << title;
    // Takes out "more ", so that "3 more levels" counts as "3 levels". An empty title or text in
    // the table is found in anything, which leaves that part unchecked.
    EXPECT_NE(std::regex_replace(text, std::regex("more "), "").find(c.text), text.npos) << text;
    // Without this the next case would not find its own notification at index 0.
    MobileNotification::CancelNotification(c.name);
  }
}

TEST_F(Notified, ComeOnlyToThoseWhoWantThem) {
  struct {
    const char* how;
    Function<void()> decide;
    bool isAuthorized;
    // A player who hasn't decided counts as authorized, yet gets nothing until a choice is stored.
    // The case that does send comes last, so nothing is left over in the counts of the others.
    int sent;
  } cases[] = {{"undecided", [] { Stored<int>("NotificationEnabled").Delete(); }, true, 0},
               {"no", [] { MobileNotification::Switch(false); }, false, 0},
               {"yes", [] { MobileNotification::Switch(true); }, true, 1}};
  for (auto& c : cases) {
    c.decide();
    NotificationManager::SetDailyRewardNotification(60);
    EXPECT_EQ(MobileNotification::CheckAuthorizationStatus(), c.isAuthorized) << c.how;
    EXPECT_EQ(world.Read("LocalNotifications.Scheduled.Count"), std::to_string(c.sent)) << c.how;
  }
}

TEST_F(Notified, OfLivesFollowWhatIsLeft) {
  world.Load(R"({ "NotificationManager": {} })");
  const struct {
    int spent, unlimitedMinutes;
    const char* lives;
  } cases[] = {{0, 0, ""}, {1, 0, "13:15 "}, {3, 0, "13:45 "}, {0, 180, "14:120 "}, {0, 59, ""}};
  for (auto& c : cases) {
    auto& lives = *LifeController::Instance;
    lives.ResetUnlimitedLife();
    // Fills up what the case before has spent, so each begins with five lives.
    lives.AddLife(5);
    for (int i = 0; i < c.spent; ++i) lives.TrySpendLife();
    if (c.unlimitedMinutes) lives.AddUnlimitedLife(c.unlimitedMinutes);
    // Going to the background is what schedules these, so the state of the lives must be complete
    // before.
    World::Now().Pause(true);
    // From the 10th at 10:00, 7680 minutes lead to the 15th at 18:00 and 17760 to the 22nd at
    // 18:00. The two earlier evenings of the pass are over by then.
    auto ofPass = "11:7680 12:17760 ";
    EXPECT_EQ(ToCome(), ofPass + Format("3:{0} 4:{1} 5:{2} 6:{3} ", 1440, 3 * 1440, 5 * 1440, 7 * 1440) + c.lives);
    World::Now().Pause(false);
  }
}

TEST_F(Notified, OfThePassComeOnFourEveningsOfTheMonth) {
  const struct {
    const char *now, *ids;
  } cases[] = {{"2026-12-01T08:00:00Z", "9 10 11 12 "},
               {"2026-12-08T18:00:00Z", "11 12 "},
               {"2026-12-20T10:00:00Z", "12 "},
               {"2026-12-23T10:00:00Z", ""}};
  for (auto& c : cases) {
    SetTime(c.now);
    NotificationManager::SetBattlePassNotifications();
    EXPECT_EQ(std::regex_replace(ToCome(), std::regex(":[0-9]+"), ""), c.ids) << c.now;
    NotificationManager::CancelBattlePassNotifications();
  }
  SetTime("2026-12-20T10:00:00Z");
  NotificationManager::SetBattlePassNotifications();
  EXPECT_EQ(ToCome(), Format("12:{0} ", 56 * 60)) << "on the 22nd at 18:00";
  world.Call("LocalRemoteConfig.Change IsBattlePassAvailable false");
  world.Load(R"({ "FireEventAndRemoteManager": {} })");
  world.Play(3);
  // The call also takes away what was scheduled before: number 12 from above is gone once the
  // server has switched off the pass.
  NotificationManager::SetBattlePassNotifications();
  EXPECT_EQ(ToCome(), "") << "there is no pass";
}

TEST_F(Notified, OfAnOfferWaitUntilThePlayerKnowsIt) {
  const struct {
    int lastLevel;
    const char* ids;
  } cases[] = {{16, ""}, {17, "11 12 "}, {27, "11 12 7 "}, {29, "11 12 8 7 "}};
  for (auto& c : cases) {
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::lastOpenedLevel, c.lastLevel);
    NotificationManager::SetBattlePassNotifications();
    NotificationManager::SetPiggyNotification();
    NotificationManager::SetPellamoTreasureNotification();
    EXPECT_EQ(std::regex_replace(ToCome(), std::regex(":[0-9]+"), ""), c.ids) << c.lastLevel;
  }
}
