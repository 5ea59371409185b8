// The texts in which dates and times are stored: "2024-03-05", "05/03/2024 09:07:03" and Unix seconds. What was stored
// by older versions may be in any of them, so the readers take several. Writing never converts: for a text in UTC, pass
// a moment in UTC.
#pragma once
#include "engine/DateTime.h"

class DateTimeSerializer {
 public:
  // Any of the texts, or an ISO date and time. A text without a zone keeps its clock value: as local time if
  // `assumeLocal`, else without a kind. One with a zone, and Unix seconds, become local time or UTC.
  static bool TryParseFromDateTimeString(std::string_view text, DateTime& result, bool assumeLocal);

  class Date {
   public:
    static std::string ToDateString(DateTime date);
    static DateTime FromDateString(std::string_view text, DateTime fallback);  // a midnight, local
  };

  class DateAndTime {
   public:
    static std::string ToString(DateTime moment);
    static DateTime ParseDateTimeLocal(std::string_view text);  // these fail on anything but a date and time
    static DateTime ParseDateTimeUtc(std::string_view text);
  };

  class Timestamp {
   public:
    static std::int64_t ToUnixTimeSeconds(DateTime moment);              // one of unspecified kind counts as local
    static DateTime FromText(std::string_view text, DateTime fallback);  // UTC
  };

  // For values that may hold a date or Unix seconds.
  class Legacy {
   public:
    static bool TryParseTimestampOrDateTime(std::string_view text, DateTime& result, bool assumeLocal);
    static DateTime ParseTimestampOrDateTime(std::string_view text, DateTime fallback, bool assumeLocal);
    // `format` is made of yyyy, MM, dd, HH, mm, ss and what stands between them; "" takes an ISO date and time.
    static DateTime ParseTimestampOrDateTime(std::string_view text, DateTime fallback, std::string_view format,
                                             bool assumeLocal);
    static std::string ConvertToTimestamp(std::string_view text, DateTime fallback);
  };
};
