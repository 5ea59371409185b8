/*
 * Checks what happens to ends, claims and boosts when the device's clock is wrong. The tests set
 * that clock by hand and, where the network's time is to be known, give it separately through
 * KnowNetworkTime, so the two can disagree by a chosen amount. Clock values and stored claims
 * carry over from one line to the next, so the order of the steps matters.
 */
#include "NetworkTime.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/time/Boost.h"
#include "foundation/time/Clock.h"
#include "foundation/time/Dates.h"
#include "foundation/time/TimeUtilities.h"
#include "platform/time/TimeServer.h"

static const DateTime now(2026, 12, 18, 11, 0, 0, DateTime::Kind::Utc);  // a Friday

struct DatesTest : testing::Test {
  TestWorld world;
  DatesTest() { DeviceClock::Set(now); }
};

TEST_F(DatesTest, EndsHaveToLieBehindByBothClocks) {
  enum { Unknown, Due, Known };
  // Without network time the device's clock is enough for an ordinary end, but not for a paid one.
  // While the network's time is still due, neither is over. A gap of 0.9 hours still allows a
  // correction, one of 1.1 doesn't.
  const struct {
    int network;
    double hoursAhead;  // of the device's clock, which stands at the end
    bool isOver, isPaidOver, isCorrected;
  } cases[] = {{Unknown, 0, true, false, false},  {Due, 0, false, false, false},   {Known, 0, true, true, true},
               {Known, 0.9, true, true, true},    {Known, -0.9, true, true, true}, {Known, 1.1, true, true, false},
               {Known, -24, false, false, false}, {Known, 8760, true, true, false}};
  for (auto& c : cases) {
    world.Restart();
    DeviceClock::Set(now);
    if (c.network == Due) world.Load(R"({ "use": "foundation/time/Clocks" })");
    if (c.network == Known) KnowNetworkTime(world).SetMockUtcNow(now + TimeSpan::Hours(c.hoursAhead));
    auto what = Format("network {0}, {1} hours ahead", c.network, c.hoursAhead);
    EXPECT_EQ(Dates::IsOver(now), c.isOver) << what;
    EXPECT_EQ(Dates::IsOver(now, true), c.isPaidOver) << what;
    // Fails even with the network a year ahead: the device's clock hasn't reached this end, and
    // both have to.
    EXPECT_FALSE(Dates::IsOver(now + TimeSpan::Seconds(1))) << what;
    auto inAYear = now + TimeSpan::Days(365), monday = DateTime::FromText("2026-12-21T00:00:00Z");
    EXPECT_EQ(Dates::Corrected(inAYear, &NextMonday), c.isCorrected ? monday : inAYear) << what;
    EXPECT_EQ(Dates::Corrected(monday, &NextMonday), monday) << what;
  }
}

TEST_F(DatesTest, AWeekThatAnEarlyClockHasBegunIsNotCutToMinutes) {
  KnowNetworkTime(world);
  // Sunday, half an hour before midnight. The next Monday is the 21st, but a date on the 28th is
  // kept: a clock slightly further on would already have begun the new week.
  DeviceClock::Set(DateTime::FromText("2026-12-20T23:30:00Z"));
  auto nextWeek = DateTime::FromText("2026-12-28T00:00:00Z");
  EXPECT_EQ(Dates::Corrected(nextWeek, &NextMonday), nextWeek);
}

TEST_F(DatesTest, ClaimsAheadCountFromNowUntilTheClockIsRight) {
  // Claim remembers what it was given, so each call can change the answer of the next.
  auto since = [](DateTime claim) { return (Clock::UtcNow() - Dates::Claim("claim", claim)).TotalDays(); };
  auto inAYear = now + TimeSpan::Days(365);
  EXPECT_EQ(since(now + TimeSpan::Days(1)), -1) << "a claim of a moment ago, seen from another zone";
  EXPECT_EQ(since(inAYear), 0);
  DeviceClock::Advance(TimeSpan::Days(2));
  // Two days after the first call the count goes on from the stored start instead of beginning
  // again at 0.
  EXPECT_EQ(since(inAYear), 2);
  EXPECT_EQ(since(inAYear + TimeSpan::Days(1)), 0) << "another claim";
  auto inTwoDays = Clock::UtcNow() + TimeSpan::Days(2);
  EXPECT_EQ(since(inTwoDays), 0);
  DeviceClock::Advance(TimeSpan::Days(1.5));
  EXPECT_EQ(since(inTwoDays), 1.5) << "the next day's gift is there";
  DeviceClock::Set(inAYear + TimeSpan::Days(3));
  // The clock has now passed the claim, so the claim's own date counts again, not the remembered
  // start.
  EXPECT_EQ(since(inAYear), 3) << "it was the clock that was behind";
  EXPECT_LT(since(DateTime(9999, 1, 1)), -365) << "never";
}

// For each clock that is off at the win: right again 10 minutes later, the boost has its rest. If the clock was ahead,
// all of it.
TEST_F(DatesTest, BoostsLastAsLongAsTheyWereWon) {
  const Boost boost(PlayerPrefsEnums::UnlimitedRocket);
  const struct {
    double daysAhead;  // of the device's clock
    bool isNetworkKnown;
    double minutesLeft;
  } cases[] = {{0, false, 50}, {0, true, 50}, {1, true, 60}, {365, false, 60}, {-1, true, 50}, {-365, true, 50}};
  for (auto& c : cases) {
    world.Restart();
    // Ends what the case before has left, so that 20 + 40 gives exactly 60.
    boost.Stop();
    DeviceClock::Set(now + TimeSpan::Days(c.daysAhead));
    if (c.isNetworkKnown) KnowNetworkTime(world).SetMockUtcNow(now);
    boost.Add(20);
    boost.Add(40);
    EXPECT_EQ(boost.Left().TotalMinutes(), 60) << c.daysAhead;
    DeviceClock::Set(now + TimeSpan::Minutes(10));
    EXPECT_EQ(boost.Left().TotalMinutes(), c.minutesLeft) << c.daysAhead;
    // 70 minutes after the win, even a boost that still had its full 60 has run out.
    DeviceClock::Advance(TimeSpan::Minutes(60));
    EXPECT_EQ(boost.Left(), TimeSpan()) << c.daysAhead;
  }
}
