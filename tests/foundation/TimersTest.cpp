/*
 * Checks behaviours that depend on passing time: updates at a slower pace than the frames, a
 * countdown label and the notice of a new day. Frames and clocks are moved by the tests.
 */
#include "engine/Test.h"
#include "foundation/time/AbstractTimer.h"
#include "foundation/time/DayChangeListener.h"
#include "foundation/time/DefaultDateTimeNowProvider.h"

class Ticker : public SlowBehaviour {
 public:
  std::string ticks;

 private:
  void OnUpdate() override {
    ticks += '.';
    // The slow updates come from the base class, so without this call only dots would appear.
    SlowBehaviour::OnUpdate();
  }
  void SlowUpdate() override { ticks += 'u'; }
  void SlowLateUpdate() override { ticks += 'l'; }
};
DESCRIBE(Ticker, ticks)

TEST(SlowBehaviour, UpdatesOnceAPeriod) {
  TestWorld world;
  auto ticker = world.Load<Ticker>(R"({ "Ticker": { "updatePeriod": 0.08 } })");
  world.Frames(9);
  // Nine dots are nine frames, with updates in the first, fourth and eighth.
  EXPECT_EQ(ticker->ticks, ".ul...ul....ul.");
  Time::SetScale(10);  // a frame lasts longer than the period: each has an update until all are made up for
  world.Frames();
  Time::SetScale(1);
  ticker->ticks.clear();
  world.Frames(5);
  EXPECT_EQ(ticker->ticks, ".ul.ul...");
}

class TimeLeft : public TimeSpanProviderBehaviour {
 public:
  double Seconds = 0;
  TimeSpan Time() const override { return TimeSpan::Seconds(Seconds); }
};
DESCRIBE(TimeLeft, Seconds)

TEST(GenericTimer, ShowsDaysOrHours) {
  TestWorld world;
  auto timer = world.Load(R"({ "TimeLeft": {}, "Label": {}, "GenericTimer": { "source": ".", "textTimer": "." } })");
  constexpr double hour = 3600, day = 24 * hour;
  const struct {
    double seconds;
    // Days show only above 24 hours and are rounded up: 2 days and 3 hours give "3 Days", exactly
    // one day gives "24:00:00". Seconds are cut off, and time that has run out stays at zero.
    const char* text;
  } cases[] = {{2 * day + 3 * hour, "3 Days"}, {day + 1, "2 Days"}, {day, "24:00:00"},
               {5 * hour + 429, "05:07:09"},   {0.5, "00:00:00"},   {-5, "00:00:00"}};
  for (auto& c : cases) {
    timer->Get<TimeLeft>()->Seconds = c.seconds;
    world.Play(1);
    EXPECT_EQ(timer->Get<Label>()->Text, c.text);
  }
}

static std::string days;
// These listeners last as long as the program and hear other tests too, so the test empties the
// string first.
static auto hearDays = DayChangeListener::DayChanged.Always([] { days += "device "; });
static auto hearUtcDays = DayChangeListenerUtc::DayChanged.Always([] { days += "UTC "; });

TEST(DayChangeListener, TellsOfEachNewDay) {
  TestWorld world;
  days.clear();
  DeviceClock::SetZone(TimeSpan::Hours(-2));
  // It is 21:59:59 on the device, so two seconds later only the UTC day has changed.
  DeviceClock::Set(DateTime::FromText("2026-01-05T23:59:59Z"));
  world.Load(R"({ "DayChangeListener": {}, "DayChangeListenerUtc": {} })");
  world.Play(2.1f);
  EXPECT_EQ(days, "UTC ");
  DeviceClock::Advance(TimeSpan::Hours(2));
  world.Play(1);
  EXPECT_EQ(days, "UTC device ");
  // The device goes back to 23:00 of the day before, while UTC goes from 02:00 to 01:00 within the
  // same day.
  DeviceClock::Advance(TimeSpan::Hours(-1));
  world.Play(1);
  EXPECT_EQ(days, "UTC device device ") << "set back";
  DefaultDateTimeNowProvider::Instance->SetMockUtcNow(DateTime(2030, 1, 1));
  world.Play(1);
  EXPECT_EQ(days, "UTC device device UTC ");
}
