/*
 * Keeps a moment as ticks since the start of year 1 and turns it into calendar parts, Unix seconds
 * and ISO texts and back. The constructor, the arithmetic and the zone shifts all end in
 * FromTicks, which refuses what lies outside the years 1 to 9999. The kind travels beside the
 * ticks, and ToLocal and ToUtc change both together. FromText lets an IsoReader walk through the
 * text, hands the fields to the constructor and adds the fraction afterwards.
 */
#include "engine/DateTime.h"

#include <charconv>
#include <chrono>
#include <cstdio>
#include <stdexcept>

using namespace std::chrono;

static constexpr std::int64_t perSecond = TimeSpan::PerSecond, perDay = 86'400 * perSecond;
static constexpr sys_days firstDay = year(1) / 1 / 1;
// 719,162 days lie between 1 January of year 1 and 1 January 1970; this is that span in ticks.
static constexpr std::int64_t unixBegins = (sys_days() - firstDay).count() * perDay;
// The last tick of 31 December 9999, one before the year 10000 would begin.
static constexpr std::int64_t most = (sys_days(year(10'000) / 1 / 1) - firstDay).count() * perDay - 1;

DateTime DateTime::FromTicks(std::int64_t ticks, Kind kind) {
  if (ticks < 0 || ticks > most) throw std::out_of_range("a moment outside the years 1 to 9999");
  DateTime moment;
  moment.ticks = ticks;
  moment.kind = kind;
  return moment;
}
DateTime DateTime::Max() { return FromTicks(most); }
DateTime DateTime::FromUnixSeconds(std::int64_t seconds) {
  // Checked before multiplying, which could overflow. This range is only a rough one: FromTicks
  // checks the exact one after 1970 is added.
  if (seconds < -most / perSecond || seconds > most / perSecond)
    throw std::out_of_range("a moment outside the years 1 to 9999");
  return FromTicks(unixBegins + seconds * perSecond, Kind::Utc);
}

DateTime::DateTime(int y, int m, int d, int hour, int minute, int second, Kind kind) {
  year_month_day date = year(y) / m / d;
  bool isTime = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
  // The date must be ok before it becomes sys_days, which would quietly turn 30 February into a
  // day in March. Hour 24 and second 60 are refused too.
  if (y < 1 || y > 9999 || !date.ok() || !isTime) throw std::out_of_range("there is no such date or time");
  auto days = (sys_days(date) - firstDay).count();
  *this = FromTicks(days * perDay + ((hour * 60 + minute) * 60 + second) * perSecond, kind);
}

// --- parts
static year_month_day DateOf(std::int64_t ticks) { return firstDay + days(ticks / perDay); }
int DateTime::Year() const { return int(DateOf(ticks).year()); }
int DateTime::Month() const { return int(unsigned(DateOf(ticks).month())); }
int DateTime::Day() const { return int(unsigned(DateOf(ticks).day())); }
int DateTime::Hour() const { return int(ticks % perDay / (3600 * perSecond)); }
// The days needn't be taken off first, since a day is a whole number of hours.
int DateTime::Minute() const { return int(ticks / (60 * perSecond) % 60); }
int DateTime::Second() const { return int(ticks / perSecond % 60); }
// Counted from Sunday, which is 0, to Saturday, which is 6.
int DateTime::DayOfWeek() const { return int(weekday(firstDay + days(ticks / perDay)).c_encoding()); }
DateTime DateTime::Date() const { return FromTicks(ticks - ticks % perDay, kind); }
TimeSpan DateTime::TimeOfDay() const { return {ticks % perDay}; }
std::int64_t DateTime::UnixSeconds() const {
  auto since = ticks - unixBegins;
  // Division rounds toward zero, so a negative remainder takes off one more: a single tick before
  // 1970 gives 0 - 1 = -1.
  return since / perSecond - (since % perSecond < 0);  // moments before 1970 count down too
}

// --- arithmetic
DateTime operator+(DateTime a, TimeSpan b) {
  std::int64_t sum;
  // A sum that doesn't fit 64 bits becomes -1, so that FromTicks refuses it like any other moment
  // out of range.
  if (__builtin_add_overflow(a.ticks, b.ticks, &sum)) sum = -1;
  return DateTime::FromTicks(sum, a.kind);
}
DateTime operator-(DateTime a, TimeSpan b) {
  std::int64_t difference;
  if (__builtin_sub_overflow(a.ticks, b.ticks, &difference)) difference = -1;
  return DateTime::FromTicks(difference, a.kind);
}

// --- zones. A moment at the very beginning or end of time stays within it.
static DateTime Shifted(DateTime moment, std::int64_t by, DateTime::Kind kind) {
  return DateTime::FromTicks(std::clamp<std::int64_t>(moment.Ticks() + by, 0, most), kind);
}
// An Unspecified moment is shifted as if it were UTC here, while ToUtc takes it for local time.
DateTime DateTime::ToLocal() const {
  return kind == Kind::Local ? *this : Shifted(*this, DeviceClock::Zone(*this).ticks, Kind::Local);
}
DateTime DateTime::ToUtc() const {
  if (kind == Kind::Utc) return *this;
  // The zone is known for moments in UTC: a first guess finds the one that counts, also beside a change of the clocks.
  auto guess = Shifted(*this, -DeviceClock::Zone(Shifted(*this, 0, Kind::Utc)).ticks, Kind::Utc);
  // Say the zone goes from +1 to +2 at 01:00 UTC. Local 01:30 is first looked up as 01:30 UTC and
  // gets +2, so the guess is 23:30 the day before. There the zone is +1, which gives the right
  // 00:30.
  return Shifted(*this, -DeviceClock::Zone(guess).ticks, Kind::Utc);
}

// --- texts
std::string DateTime::ToText() const {
  auto date = DateOf(ticks);
  char text[40];
  int length = std::snprintf(text, sizeof text, "%04d-%02u-%02uT%02d:%02d:%02d", int(date.year()),
                             unsigned(date.month()), unsigned(date.day()), Hour(), Minute(), Second());
  // Seven digits, as a second has ten million ticks: 5,000,000 becomes ".5000000" and then ".5".
  // The loop ends before the point because the rest isn't zero.
  if (auto rest = ticks % perSecond) {
    length += std::snprintf(text + length, sizeof text - length, ".%07d", int(rest));
    while (text[length - 1] == '0') --length;
  }
  std::string all(text, length);
  // Local and Unspecified look alike in the text, so FromText returns both as Unspecified.
  return kind == Kind::Utc ? all + 'Z' : all;
}

class IsoReader {
 public:
  explicit IsoReader(std::string_view text) : rest(text) {}
  bool Take(char letter) {
    bool isThere = rest.starts_with(letter);
    if (isThere) rest.remove_prefix(1);
    return isThere;
  }
  void Need(char letter) {
    if (!Take(letter)) Fail();
  }
  // Takes exactly this many digits; a sign, a space or an early end fails.
  int Number(std::size_t digits) {
    int number = 0;
    for (; digits--; rest.remove_prefix(1)) {
      if (rest.empty() || rest[0] < '0' || rest[0] > '9') Fail();
      number = number * 10 + rest[0] - '0';
    }
    return number;
  }
  int Fraction() {  // in ticks; later digits don't count
    int ticks = Number(1) * 1'000'000;
    // The second digit is worth 100,000 ticks, so ".25" is 2,000,000 + 500,000. From the eighth
    // digit on worth is 0: digits are still read but add nothing.
    for (int worth = 100'000; !rest.empty() && rest[0] >= '0' && rest[0] <= '9'; worth /= 10)
      ticks += Number(1) * worth;
    return ticks;
  }
  void End() {
    if (!rest.empty()) Fail();
  }

 private:
  [[noreturn]] static void Fail() { throw std::invalid_argument("this is no date and time"); }
  std::string_view rest;
};

// Takes only the full form with a 'T' and seconds; an offset such as +02:00 fails at End. A wrong
// form throws invalid_argument, while a well-formed date that doesn't exist throws out_of_range
// from the constructor.
DateTime DateTime::FromText(std::string_view iso) {
  IsoReader reader(iso);
  int year = reader.Number(4);
  reader.Need('-');
  int month = reader.Number(2);
  reader.Need('-');
  int day = reader.Number(2);
  reader.Need('T');
  int hour = reader.Number(2);
  reader.Need(':');
  int minute = reader.Number(2);
  reader.Need(':');
  int second = reader.Number(2);
  int ticks = reader.Take('.') ? reader.Fraction() : 0;
  Kind kind = reader.Take('Z') ? Kind::Utc : Kind::Unspecified;
  reader.End();
  return DateTime(year, month, day, hour, minute, second, kind) + TimeSpan{ticks};
}
