/*
 * Checks the rules for lives: how they return with time, their limit, the bank, unlimited periods,
 * and what remains after a restart. Each test starts at a fixed noon, spends or adds lives through
 * the controller, moves the device clock and reads the amount again. The clock may also go
 * backwards, which must neither take lives nor make the player wait longer. A life takes 15
 * minutes to return.
 */
#include "engine/Storage.h"
#include "engine/Test.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "liveops/events/LifeController.h"

struct Lives : testing::Test {
  TestWorld world;
  Lives() { DeviceClock::Set(DateTime::FromText("2026-12-18T12:00:00Z")); }
  static LifeController& Get() { return *LifeController::Instance; }
  // Negative minutes set the clock back.
  static void Later(float minutes) { DeviceClock::Advance(TimeSpan::Minutes(minutes)); }
  static void Spend(int lives) {
    for (; lives > 0; --lives) EXPECT_TRUE(Get().TrySpendLife());
  }
  static double MinutesToNext() { return Get().LifeCooldownDuration().TotalMinutes(); }
};

TEST_F(Lives, ComeBackWithTime) {
  EXPECT_EQ(Get().LifeAmount(), 5);
  EXPECT_EQ(MinutesToNext(), 0);
  Spend(3);
  EXPECT_EQ(MinutesToNext(), 15);
  Later(5);
  Get().AddLife(1);  // as a won level does
  Spend(1);
  EXPECT_EQ(MinutesToNext(), 10) << "it counts on";
  // The first 10 of the 35 minutes bring the third life and the next 15 the fourth; the last 10
  // count towards the fifth, which leaves 5.
  Later(35);
  EXPECT_EQ(Get().LifeAmount(), 4);
  EXPECT_EQ(MinutesToNext(), 5) << "the rest of an interval isn't lost";
  Later(-60);
  EXPECT_EQ(Get().LifeAmount(), 4) << "a clock that was set back takes none";
  Later(65);
  EXPECT_EQ(Get().LifeAmount(), 5);
  EXPECT_EQ(MinutesToNext(), 0);
}

TEST_F(Lives, DontStayAwayWhenTheClockWasAhead) {
  Later(60 * 25);
  Spend(5);
  // The lives were spent 25 hours ahead, but the wait is 15 minutes and not 25 hours more.
  Later(-60 * 25);
  EXPECT_EQ(MinutesToNext(), 15);
  Later(75);
  EXPECT_EQ(Get().LifeAmount(), 5);

  const float year = 60 * 24 * 365;
  Later(year);
  Get().AddUnlimitedLife(20);
  Later(5);
  Get().AddUnlimitedLife(10);
  Later(-year);
  // 20 minutes less the 5 that passed, plus 10, make 25; setting the clock back a year must not
  // lengthen them.
  EXPECT_EQ(Get().UnlimitedLifeDuration().TotalMinutes(), 25);
  Later(26);
  EXPECT_FALSE(Get().HasUnlimitedLife());

  PlayerPrefsManager::SetPrefValue<std::string>(PlayerPrefsEnums::UnlimitedLifeExpireTime, "9999999999");
  Storage::Delete("UnlimitedLifeExpireTimeMinutes");
  world.Restart();
  EXPECT_EQ(Get().UnlimitedLifeDuration().TotalDays(), 7) << "stored by an older version";
}

TEST_F(Lives, StayAcrossStarts) {
  Spend(4);
  Get().AddLifeToBank(2);
  Get().AddUnlimitedLife(30);
  Get().ResetUnlimitedLife();
  // Unlimited life filled the single one up to 5, and they stay when it is reset. 5 - 2 = 3, and
  // the 16 minutes bring one more.
  Spend(2);
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::levelFreePlayAmount, 20);
  Later(16);
  world.Restart();
  DeviceClock::Set(DateTime::FromText("2026-12-18T12:16:00Z"));
  EXPECT_EQ(Get().LifeAmount(), 4);
  // The bank's 2 and 15 of the 20 free plays make 17.
  EXPECT_EQ(Get().LifeBank, 17) << "free plays of older versions, 15 at most";
  EXPECT_FALSE(Get().HasUnlimitedLife());
  Spend(4);
  world.Restart();
  DeviceClock::Set(DateTime::FromText("2026-12-18T12:16:00Z"));
  EXPECT_EQ(Get().LifeAmount(), 0);
  Get().AddLife(2);
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::levelFreePlayAmount, 1);
  for (int starts = 0; starts < 2; ++starts) {
    world.Restart();
    EXPECT_EQ(Get().Life, 2);
    EXPECT_EQ(Get().LifeBank, 18) << "each free play comes once";
  }
}

TEST_F(Lives, AreUnlimitedForAWhile) {
  Spend(4);
  Get().AddUnlimitedLife(60);
  Later(30);
  Get().AddUnlimitedLife(60);
  world.Restart();
  DeviceClock::Set(DateTime::FromText("2026-12-18T12:30:00Z"));
  // The second hour is added to the 30 minutes still left of the first.
  EXPECT_EQ(Get().UnlimitedLifeDuration().TotalMinutes(), 90);
  EXPECT_TRUE(Get().TrySpendLife());
  EXPECT_EQ(Get().LifeAmount(), 5);
  Later(90);
  EXPECT_TRUE(Get().HasUnlimitedLife()) << "the last instant counts";
  Get().Life = 0;
  EXPECT_TRUE(Get().HasLife());
  EXPECT_FALSE(Get().TrySpendLife()) << "without any life there is no level";
}

TEST_F(Lives, KeepToTheirLimit) {
  Spend(2);
  Get().SetMaxLife(8);
  // Raising the limit fills the lives up, from 3 to 8; lowering it takes none away.
  EXPECT_EQ(Get().LifeAmount(), 8);
  Spend(1);
  Get().SetMaxLife(5);
  EXPECT_EQ(Get().LifeAmount(), 7);
  Get().AddLife(1);
  EXPECT_EQ(Get().LifeAmount(), 7) << "those above it stay";
  EXPECT_THROW(Get().AddLife(0), std::out_of_range);
}

TEST_F(Lives, ComeFromTheBank) {
  int claimed = 0;
  LifeController::LifeClaimed.Add(&Get(), [&](int lives) { claimed = lives; });
  Spend(3);
  Get().TransferLivesFromBank();
  EXPECT_EQ(Get().LifeAmount(), 2) << "an empty bank has none";
  Get().AddLifeToBank(10);
  Get().TransferLivesFromBank();
  EXPECT_EQ(Get().LifeAmount(), 5);
  // Only the 3 missing lives are moved, so 7 of the 10 stay in the bank.
  EXPECT_EQ(Get().LifeBank, 7);
  EXPECT_EQ(claimed, 3);
}
