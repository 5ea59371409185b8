/*
 * Checks how many levels are released at a given time, under a clock that the tests set. Begin
 * stores the player's progress, loads the manager with a first release of 2890 levels and 20 more
 * a week, and then gives it the clock. GetCurrentlyUnlockableLevel calculates from the time,
 * whereas UnlockedLevel is what has been released, which UnlockLevels can raise but not lower.
 * Stored and remote records may replace the default one if they make sense.
 */
#include "engine/Storage.h"
#include "engine/Test.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/time/DefaultDateTimeNowProvider.h"
#include "map/LevelUnlockManager.h"

struct LevelUnlock : testing::Test {
  // The clock of the network, or the device's where there is none.
  struct Clock : IDateTimeNowProvider {
    DateTime now;
    bool isTrusted = true;
    DateTime UtcNow() const override { return now; }
    bool IsUsingNetworkTime() const override { return isTrusted; }
  };

  void Begin(int lastOpenedLevel = 0) {
    // Has to be stored before the manager is loaded, since loading already raises the release for
    // a player who is ahead.
    StaticPlayerPref::SetLastOpenedLevel(lastOpenedLevel);
    manager = world.Load<LevelUnlockManager>(R"({ "LevelUnlockManager": { "defaultConfig": {
      "initialDateTime": "02/09/2022 16:00:00", "initialLevelCount": 2890, "levelsPerWeek": 20 } } })");
    manager->NowProvider = &clock;
  }
  void At(const char* utc) { clock.now = DateTime::FromText(utc); }

  TestWorld world;
  Clock clock;
  Ref<LevelUnlockManager> manager;
};

TEST_F(LevelUnlock, LevelsComeWithEachWholeWeek) {
  Begin();
  // The start date is read day first, as 2 September. The second before a week is full adds
  // nothing; by 11 December 2026, 223 weeks have passed, and 2890 + 223 * 20 = 7350. In 2199 the
  // maximum of 100000 cuts the sum off.
  const struct {
    const char* now;
    int released;
    const char* previous;
  } cases[]{
      {"2022-08-20T16:00:00Z", 2890, "2022-08-26T16:00:00Z"}, {"2022-08-31T16:00:00Z", 2890, "2022-09-02T16:00:00Z"},
      {"2022-09-09T15:59:59Z", 2890, "2022-09-02T16:00:00Z"}, {"2022-09-09T16:00:00Z", 2910, "2022-09-09T16:00:00Z"},
      {"2026-12-18T11:00:00Z", 7350, "2026-12-11T16:00:00Z"}, {"2199-01-01T00:00:00Z", 100000, "2198-12-28T16:00:00Z"},
  };
  for (auto& c : cases) {
    At(c.now);
    EXPECT_EQ(manager->GetCurrentlyUnlockableLevel(), c.released) << c.now;
    EXPECT_EQ(manager->PreviousUnlock().ToText(), c.previous) << c.now;
  }
}

TEST_F(LevelUnlock, AClockThatWasSetAheadReleasesNothing) {
  Begin();
  At("2026-12-18T11:00:00Z");
  clock.isTrusted = false;
  manager->UnlockLevels();
  EXPECT_EQ(manager->UnlockedLevel(), 2890);
  clock.isTrusted = true;
  manager->UnlockLevels();
  EXPECT_EQ(manager->UnlockedLevel(), 7350);
  // The calculation alone would give 2910 for this date.
  At("2022-09-09T16:00:00Z");
  manager->UnlockLevels();
  EXPECT_EQ(manager->UnlockedLevel(), 7350) << "what has been released stays";
}

TEST_F(LevelUnlock, WhoHasWonMoreHasTheWholeRelease) {
  // 2905 lies within the first weekly step, so the release is rounded up to its end, 2890 + 20 =
  // 2910, without a call of UnlockLevels.
  Begin(2905);
  EXPECT_EQ(manager->UnlockedLevel(), 2910);
  EXPECT_EQ(Storage::Get("unlockedLevel", 0), 2910);
}

TEST_F(LevelUnlock, RecordsThatMakeNoSenseAreReplaced) {
  // An unreadable date, a first release of 0 and broken JSON. The first record's own maximum is
  // 90, so finding 100000 shows that the whole record was dropped.
  for (auto* stored : {R"({"initialDateTime":"soon","initialLevelCount":50,"maximumLevelCount":90,"levelsPerWeek":5})",
                       R"({"initialDateTime":"02/09/2022 16:00:00","initialLevelCount":0})", "{"}) {
    Storage::Set("levelUnlockConfig", std::string(stored));
    Begin();
    EXPECT_EQ(manager->MaximumLevelCount(), 100000) << stored;
    EXPECT_EQ(manager->GetCurrentlyUnlockableLevel(), 2890) << stored;
    world.Restart();
  }
}

TEST_F(LevelUnlock, TheServersRecordCountsUnlessItMakesNoSenseOrEndsEarlier) {
  const struct {
    const char* remote;
    int released;
  } cases[]{{R"({"initialDateTime":"02/09/2022 16:00:00","initialLevelCount":3000,"maximumLevelCount":100000})", 3000},
            {R"({"initialDateTime":"02/09/2022 16:00:00","initialLevelCount":3000,"maximumLevelCount":99999})", 2890},
            {R"({"initialDateTime":"soon","initialLevelCount":3000,"maximumLevelCount":100000})", 2890}};
  for (auto& c : cases) {
    world.Call(Format("LocalRemoteConfig.Change levelUnlockConfig '{0}'", c.remote));
    world.Load(R"({ "FireEventAndRemoteManager": {} })");
    // One day after the start date, so no week is added and the result is the first release of
    // whichever record was taken.
    At("2022-09-03T16:00:00Z");
    Begin();
    world.Play(5);
    manager->UnlockLevels();
    EXPECT_EQ(manager->UnlockedLevel(), c.released) << c.remote;
    EXPECT_EQ(manager->UnlockConfigPlayerPrefs().initialLevelCount, c.released) << c.remote;
    // A release stays once it is made, so without this the 3000 of the first case would carry over
    // into the next.
    manager->ResetLevelUnlock();
    world.Restart();
  }
}

TEST_F(LevelUnlock, TheSessionInWhichThePlayerComesToTheEndIsKnown) {
  Begin(2889);
  EXPECT_FALSE(manager->IsUnlockedLevelCompletedInCurrentSession);
  // No frame is played afterwards: storing the last released level is enough to set the flag.
  StaticPlayerPref::SetLastOpenedLevel(2890);
  EXPECT_EQ(manager->IsUnlockedLevelCompletedInCurrentSession, true);
}
