/*
 * Calculates with moments and spans; only TimeZoneOffset reads the device's clock.
 */
#include "foundation/time/TimeUtilities.h"

#include "engine/Log.h"

TimeSpan TimeZoneOffset() { return DeviceClock::Zone(DeviceClock::UtcNow()); }
DateTime MaxValueUtc() { return DateTime::FromTicks(DateTime::Max().Ticks(), DateTime::Kind::Utc); }
// DayOfWeek gives 1 for Monday, which becomes 0; Sunday's 0 becomes 6.
int GetDayIndexWhenMondayIs0(DateTime day) { return (day.DayOfWeek() + 6) % 7; }
DateTime NextMonday(DateTime day) { return day.Date() + TimeSpan::Days(7 - GetDayIndexWhenMondayIs0(day)); }
bool IsApproximately(DateTime a, DateTime b, TimeSpan epsilon) {
  auto apart = a - b;
  return std::max(apart, TimeSpan{} - apart) <= epsilon;
}
std::string TimerText(TimeSpan left) {
  auto twoDigits = [](std::int64_t n) { return Format(n < 10 ? "0{0}" : "{0}", n); };
  // Parts of a second are cut off. 3725 seconds give "1:02:05": minutes and seconds get two
  // digits, hours don't.
  auto seconds = left.ticks / TimeSpan::PerSecond;
  auto text = twoDigits(seconds / 60 % 60) + ":" + twoDigits(seconds % 60);
  return seconds < 3600 ? text : Format("{0}:{1}", seconds / 3600, text);
}
