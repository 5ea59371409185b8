#include "foundation/time/TimeUtilities.h"

TimeSpan TimeZoneOffset() { return DeviceClock::Zone(DeviceClock::UtcNow()); }
DateTime MaxValueUtc() { return DateTime::FromTicks(DateTime::Max().Ticks(), DateTime::Kind::Utc); }
int GetDayIndexWhenMondayIs0(DateTime day) { return (day.DayOfWeek() + 6) % 7; }
bool IsApproximately(DateTime a, DateTime b, TimeSpan epsilon) {
  auto apart = a - b;
  return std::max(apart, TimeSpan{} - apart) <= epsilon;
}
