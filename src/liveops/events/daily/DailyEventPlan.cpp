/*
 * Turns the plan's texts into days and types after reading, and finds the event that runs at a
 * given time. Days are whole numbers in UTC, and an event covers its first day up to, but not
 * including, EndDay. The plan repeats with the length from the first event's start to the last
 * one's end, so the order of the events matters.
 */
#include "liveops/events/daily/DailyEventPlan.h"

#include "engine/Log.h"
#include "foundation/time/Clock.h"
#include "foundation/time/DateTimeSerializer.h"

DESCRIBE(GiftClassListDailyEvent, giftClasses)
DESCRIBE(NewEventStep, targetAmount, gift)
DESCRIBE(NewEvent, eventTypeString, eventSteps, startDateString, eventDurationDays, AfterReading)
DESCRIBE(DailyEventRemoteData, events)

// What the server of this build sends.
static const Table<DailyEventRemoteData> planOfBuild{"liveops/events/daily/Plan.json"};

static constexpr auto ticksPerDay = TimeSpan::Days(1).ticks;

// --- one event
void NewEvent::AfterReading() {
  auto today = Clock::UtcNow();
  firstDay = DateTimeSerializer::Date::FromDateString(startDateString, today).Ticks() / ticksPerDay;
  type = NewDailyEventTypesPlaceHolder::TypeOf(eventTypeString);
  // A target of 0 would be passed without any progress, so such an event becomes blank, which the
  // controller takes for no event.
  bool hasSteps =
      !eventSteps.empty() && std::ranges::all_of(eventSteps, [](auto& step) { return step.targetAmount > 0; });
  if (type == NewEventType::blank || hasSteps) return;
  Log::Warning("The daily event {0} of {1} has no steps that can be passed", eventTypeString, startDateString);
  type = NewEventType::blank;
}
std::int64_t NewEvent::EndDay() const {
  static constexpr int longest = 1'000'000;  // a plan may mean "for ever"
  // A negative duration puts the end on the first day, and such an event never runs.
  return firstDay + std::clamp(eventDurationDays, 0, longest);
}

// --- the plan
bool RunningEvent::BeginsAfter(DateTime utc) const { return firstDay * ticksPerDay > utc.Ticks(); }
TimeSpan RunningEvent::TimeLeft(DateTime utc) const { return {endDay * ticksPerDay - utc.Ticks()}; }

RunningEvent DailyEventRemoteData::GetEventData(DateTime utc) const {
  if (events.empty()) return {};
  std::int64_t first = events.front().FirstDay(), length = events.back().EndDay() - first;
  if (length < 1) return {};
  // The first event runs before its day, too.
  auto passed = std::max<std::int64_t>(0, utc.Ticks() / ticksPerDay - first);
  // With a plan from day 100 to 110, day 125 has passed 25: round is 20 and day is 105, so an
  // event of days 103 to 107 is returned as 123 to 127.
  std::int64_t round = passed / length * length, day = first + passed % length;
  for (auto& event : events)
    if (day >= event.FirstDay() && day < event.EndDay())
      return {&event, event.FirstDay() + round, event.EndDay() + round};
  return {};
}
