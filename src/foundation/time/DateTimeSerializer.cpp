/*
 * Turns dates into text and back. Each small reader tries one form and returns nothing if the text
 * doesn't fit; ReadAny tries them in turn, and the public methods choose the readers and what
 * happens on failure: a fallback, a false or an exception. With assumeLocal, a text without a zone
 * keeps its digits and is labelled local, while Unix seconds and ISO texts with a zone are
 * converted from UTC to local time.
 */
#include "foundation/time/DateTimeSerializer.h"

#include "engine/ReadNumber.h"

using Kind = DateTime::Kind;

static constexpr std::string_view dateFormat = "yyyy-MM-dd";
// A text fits one of these at most, as they differ in length, in separators or in where those
// stand, so their order doesn't change the result. Where the year is last the day comes first:
// 03/04/2024 is the 3rd of April.
static constexpr std::string_view formats[]{
    "dd/MM/yyyy HH:mm:ss",  // the one that is written
    "dd-MM-yyyy HH:mm:ss", "dd.MM.yyyy HH:mm:ss", "dd/MM/yyyy HH:mm",    "dd-MM-yyyy HH:mm",
    "dd.MM.yyyy HH:mm",    "yyyy/MM/dd HH:mm:ss", "yyyy-MM-dd HH:mm:ss", "yyyy.MM.dd HH:mm:ss",
    "yyyy/MM/dd HH:mm",    "yyyy-MM-dd HH:mm",    "yyyy.MM.dd HH:mm",
};

// Changes the label and not the digits: 09:00 stays 09:00. InMode below converts, so there the
// hour may change.
static DateTime Labelled(DateTime moment, Kind kind) { return DateTime::FromTicks(moment.Ticks(), kind); }
static DateTime InMode(DateTime utc, bool assumeLocal) { return assumeLocal ? utc.ToLocal() : utc; }

static std::string Write(DateTime moment, std::string_view format) {
  std::string text(format);
  auto put = [&](std::string_view place, int number) {
    auto at = text.find(place);
    // dateFormat has no places for the time, so those calls do nothing.
    if (at == text.npos) return;
    // Filled from the last digit backwards, which gives leading zeros: 5 in "MM" becomes "05".
    for (auto i = place.size(); i--; number /= 10) text[at + i] = char('0' + number % 10);
  };
  put("yyyy", moment.Year());
  put("MM", moment.Month());
  put("dd", moment.Day());
  put("HH", moment.Hour());
  put("mm", moment.Minute());
  put("ss", moment.Second());
  return text;
}

static std::optional<DateTime> MakeMoment(int year, int month, int day, int hour, int minute, int second, Kind kind) {
  try {
    return DateTime(year, month, day, hour, minute, second, kind);
  } catch (const std::out_of_range&) {  // the 31st of February
    return {};
  }
}

static std::optional<DateTime> ReadExactly(std::string_view text, std::string_view format, Kind kind) {
  // The loop below uses one index for both, so they must be equally long.
  if (text.size() != format.size()) return {};
  // A date can't have a month or day 0, so without a year in the format all three start at 1. With
  // one they start at 0, because the digits are appended to them.
  const int first = format.find('y') == format.npos;  // a time alone stands on the very first day
  int year = first, month = first, day = first, hour = 0, minute = 0, second = 0;
  auto numberAt = [&](char letter) -> int* {
    switch (letter) {
      case 'y':
        return &year;
      case 'M':
        return &month;
      case 'd':
        return &day;
      case 'H':
        return &hour;
      case 'm':
        return &minute;
      case 's':
        return &second;
      default:
        return nullptr;
    }
  };
  for (std::size_t i = 0; i < text.size(); ++i) {
    int* number = numberAt(format[i]);
    bool isDigit = text[i] >= '0' && text[i] <= '9';
    // A letter of the format wants a digit and anything else wants itself, so 5/3/2024 without its
    // zeros is refused.
    if (number ? !isDigit : text[i] != format[i]) return {};
    // "2024" grows as 2, 20, 202, 2024.
    if (number) *number = *number * 10 + text[i] - '0';
  }
  return MakeMoment(year, month, day, hour, minute, second, kind);
}

static std::optional<DateTime> ReadAnyFormat(std::string_view text, Kind kind) {
  for (auto format : formats)
    if (auto moment = ReadExactly(text, format, kind)) return moment;
  return {};
}

// "2024-03-05T09:07:03", with or without a fraction and a zone: Z, +02:00 or -0330.
static std::optional<DateTime> ReadIso(std::string_view text, bool assumeLocal) {
  constexpr auto timeAt = std::string_view("2024-03-05").size();
  if (text.size() <= timeAt || text[timeAt] != 'T') return {};
  // The search starts behind the date, whose own hyphens would otherwise pass for the sign of a
  // zone. A Z is not looked for and stays with the moment.
  auto zoneAt = std::min(text.find_first_of("+-", timeAt), text.size());
  auto zone = text.substr(zoneAt);
  try {
    auto moment = DateTime::FromText(text.substr(0, zoneAt));
    // The moment has already named UTC here, so an offset after it contradicts that and the text
    // is refused.
    if (moment.GetKind() == Kind::Utc) return zone.empty() ? InMode(moment, assumeLocal) : std::optional<DateTime>();
    if (zone.empty()) return Labelled(moment, assumeLocal ? Kind::Local : Kind::Unspecified);
    // Without its sign +02:00 is read as "02:00" and -0330 as "0330". An offset of hours alone,
    // such as +02, fits neither and is refused.
    auto ahead = ReadExactly(zone.substr(1), zone.size() == 6 ? "HH:mm" : "HHmm", Kind::Unspecified);
    if (!ahead) return {};
    // The offset tells how far the zone is ahead of UTC, so it is taken away: 09:07+02:00 is 07:07
    // in UTC, and 09:07-03:30 is 12:37.
    auto utc = zone[0] == '+' ? moment - ahead->TimeOfDay() : moment + ahead->TimeOfDay();
    return InMode(Labelled(utc, Kind::Utc), assumeLocal);
  } catch (const std::exception&) {
    return {};
  }
}

static std::optional<DateTime> ReadUnixSeconds(std::string_view text, bool assumeLocal) {
  auto seconds = ReadNumber<std::int64_t>(text);
  if (!seconds) return {};
  try {
    return InMode(DateTime::FromUnixSeconds(*seconds), assumeLocal);
  } catch (const std::out_of_range&) {
    return {};
  }
}

static std::optional<DateTime> ReadAny(std::string_view text, bool assumeLocal) {
  const Kind kind = assumeLocal ? Kind::Local : Kind::Unspecified;
  // The forms before the last all contain separators, so a text of digits alone falls through to
  // the Unix seconds.
  auto moment = ReadExactly(text, dateFormat, kind);
  if (!moment) moment = ReadIso(text, assumeLocal);
  if (!moment) moment = ReadAnyFormat(text, kind);
  if (!moment) moment = ReadUnixSeconds(text, assumeLocal);
  return moment;
}

bool DateTimeSerializer::TryParseFromDateTimeString(std::string_view text, DateTime& result, bool assumeLocal) {
  auto moment = ReadAny(text, assumeLocal);
  // On failure the caller's value is overwritten too, with a default DateTime.
  result = moment.value_or(DateTime());
  return moment.has_value();
}

// --- dates
std::string DateTimeSerializer::Date::ToDateString(DateTime date) { return Write(date, dateFormat); }
DateTime DateTimeSerializer::Date::FromDateString(std::string_view text, DateTime fallback) {
  // Read as local, so that Unix seconds and texts with a zone give the day it is for the player,
  // which may differ from the day in UTC.
  auto moment = ReadAny(text, true);
  return Labelled(moment ? moment->Date() : fallback, Kind::Local);
}

// --- dates with times
static DateTime ParseDateTime(std::string_view text, Kind kind) {
  // Stricter than ReadAny: a date alone, an ISO text or Unix seconds end in the exception.
  if (auto moment = ReadAnyFormat(text, kind)) return *moment;
  throw std::invalid_argument("this is no date and time: " + std::string(text));
}
// Writes the digits as they are and no zone, so whoever reads the text back must know whether to
// take the local or the UTC reader.
std::string DateTimeSerializer::DateAndTime::ToString(DateTime moment) { return Write(moment, formats[0]); }
DateTime DateTimeSerializer::DateAndTime::ParseDateTimeLocal(std::string_view text) {
  return ParseDateTime(text, Kind::Local);
}
DateTime DateTimeSerializer::DateAndTime::ParseDateTimeUtc(std::string_view text) {
  return ParseDateTime(text, Kind::Utc);
}

// --- Unix seconds, and values that may hold them
std::int64_t DateTimeSerializer::Timestamp::ToUnixTimeSeconds(DateTime moment) { return moment.ToUtc().UnixSeconds(); }
DateTime DateTimeSerializer::Timestamp::FromText(std::string_view text, DateTime fallback) {
  // What is read is in UTC; the fallback is returned just as it was given.
  return ReadUnixSeconds(text, false).value_or(fallback);
}

bool DateTimeSerializer::Legacy::TryParseTimestampOrDateTime(std::string_view text, DateTime& result,
                                                             bool assumeLocal) {
  auto moment = ReadUnixSeconds(text, assumeLocal);
  if (!moment) moment = ReadAny(text, false);
  result = moment.value_or(DateTime());
  return moment.has_value();
}
DateTime DateTimeSerializer::Legacy::ParseTimestampOrDateTime(std::string_view text, DateTime fallback,
                                                              bool assumeLocal) {
  DateTime moment;
  if (!TryParseTimestampOrDateTime(text, moment, assumeLocal)) moment = fallback;
  return Labelled(moment, assumeLocal ? Kind::Local : Kind::Utc);
}
DateTime DateTimeSerializer::Legacy::ParseTimestampOrDateTime(std::string_view text, DateTime fallback,
                                                              std::string_view format, bool assumeLocal) {
  const Kind kind = assumeLocal ? Kind::Local : Kind::Utc;
  // Digits alone count as seconds before the format is looked at, so a format needs a separator to
  // be reached.
  auto moment = ReadUnixSeconds(text, assumeLocal);
  // Just one form is tried here: ISO if the format is empty, otherwise exactly the given one.
  if (!moment) moment = format.empty() ? ReadIso(text, assumeLocal) : ReadExactly(text, format, kind);
  return Labelled(moment.value_or(fallback), kind);
}
std::string DateTimeSerializer::Legacy::ConvertToTimestamp(std::string_view text, DateTime fallback) {
  // Seconds come back as the same number, so a value that was converted before can be passed
  // again.
  return std::to_string(Timestamp::ToUnixTimeSeconds(ReadAny(text, false).value_or(fallback)));
}
