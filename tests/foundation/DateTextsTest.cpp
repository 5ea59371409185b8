/*
 * Checks how dates become text and come back: every stored form, Unix seconds, and the timestamp
 * inside a JSON record. The fixture sets the device's zone to two hours ahead of UTC, so a mix-up
 * of local and universal time shows as a wrong hour. Most tests turn around one moment, 10:20:30
 * local time on 5 March 2024, which is 08:20:30 UTC or 1709626830 seconds.
 */
#include "engine/Test.h"
#include "foundation/time/DateTimeSerializer.h"
#include "foundation/time/TimeUtilities.h"
#include "foundation/time/TimestampedData.h"

using Kind = DateTime::Kind;

struct DateTexts : testing::Test {
  TestWorld world;
  // The body runs after world has been built, so the zone is set in a world that already stands.
  DateTexts() { DeviceClock::SetZone(TimeSpan::Hours(2)); }
};

TEST_F(DateTexts, AreReadInEveryFormThatWasEverStored) {
  const DateTime minute(2024, 3, 5, 10, 20), second(2024, 3, 5, 10, 20, 30);
  // A text without a zone keeps its clock values whichever way it is read. One with a zone is
  // converted: 04:50:30 at -0330 is 08:20:30 UTC, and 10:20:30 here.
  const struct {
    const char* text;
    DateTime local, universal;  // clock values
    Kind universalKind;
  } cases[] = {
      {"2024-03-05", DateTime(2024, 3, 5), DateTime(2024, 3, 5), Kind::Unspecified},
      {"05/03/2024 10:20:30", second, second, Kind::Unspecified},  // never the 3rd of May
      {"05-03-2024 10:20:30", second, second, Kind::Unspecified},
      {"05.03.2024 10:20", minute, minute, Kind::Unspecified},
      {"2024.03.05 10:20:30", second, second, Kind::Unspecified},
      {"2024/03/05 10:20", minute, minute, Kind::Unspecified},
      {"2024-03-05T10:20:30", second, second, Kind::Unspecified},
      {"2024-03-05T08:20:30Z", second, second - TimeSpan::Hours(2), Kind::Utc},
      {"2024-03-05T04:50:30.0-0330", second, second - TimeSpan::Hours(2), Kind::Utc},
      {"1709626830", second, second - TimeSpan::Hours(2), Kind::Utc},
  };
  for (auto& c : cases) {
    DateTime read;
    EXPECT_TRUE(DateTimeSerializer::TryParseFromDateTimeString(c.text, read, true)) << c.text;
    EXPECT_EQ(read.ToText(), c.local.ToText()) << c.text;
    EXPECT_EQ(read.GetKind(), Kind::Local) << c.text;
    EXPECT_TRUE(DateTimeSerializer::TryParseFromDateTimeString(c.text, read, false)) << c.text;
    EXPECT_EQ(read, c.universal) << c.text;
    // Has its own check because dates of different kinds compare equal when their clock values do.
    EXPECT_EQ(read.GetKind(), c.universalKind) << c.text;
  }
  for (auto* text : {"", "soon", "31/02/2024 10:20", "5/3/2024 10:20", "05/03/2024 10:20:30 ", "2024-03-05T10:20:30+2",
                     "2024-03-05T10:20:30Z+02:00", "99999999999999999"}) {
    // Starts with a real date, to show that a failed read resets it instead of leaving the old
    // value.
    DateTime read = second;
    EXPECT_FALSE(DateTimeSerializer::TryParseFromDateTimeString(text, read, true)) << text;
    EXPECT_EQ(read, DateTime()) << text;
  }
}

TEST_F(DateTexts, AreWrittenAsTheyAreReadBack) {
  const DateTime moment(2024, 3, 5, 9, 7, 3);
  EXPECT_EQ(DateTimeSerializer::Date::ToDateString(moment), "2024-03-05");
  EXPECT_EQ(DateTimeSerializer::DateAndTime::ToString(moment), "05/03/2024 09:07:03");
  EXPECT_EQ(DateTimeSerializer::DateAndTime::ParseDateTimeUtc("05/03/2024 09:07:03"), moment);
  EXPECT_THROW(DateTimeSerializer::DateAndTime::ParseDateTimeLocal("2024-03-05"), std::invalid_argument);
  // The longer form is accepted too, but its time of day is dropped; an empty text gives the
  // fallback.
  EXPECT_EQ(DateTimeSerializer::Date::FromDateString("05/03/2024 09:07:03", {}), DateTime(2024, 3, 5));
  EXPECT_EQ(DateTimeSerializer::Date::FromDateString("", moment), moment);
}

TEST_F(DateTexts, MayHoldUnixSeconds) {
  using Legacy = DateTimeSerializer::Legacy;
  const DateTime utc(2024, 3, 5, 8, 20, 30, Kind::Utc), local(2024, 3, 5, 10, 20, 30, Kind::Local);
  // The third moment is made from bare ticks, without a kind, and is taken as local: 10:20:30 less
  // two hours gives the same seconds.
  for (auto moment : {utc, local, DateTime::FromTicks(local.Ticks())})
    EXPECT_EQ(DateTimeSerializer::Timestamp::ToUnixTimeSeconds(moment), 1709626830);
  EXPECT_EQ(Legacy::ParseTimestampOrDateTime("1709626830", {}, false).ToText(), utc.ToText());
  EXPECT_EQ(Legacy::ParseTimestampOrDateTime("1709626830", {}, true).ToText(), local.ToText());
  EXPECT_EQ(Legacy::ParseTimestampOrDateTime("never", utc, false), utc);
  // With a format of its own the month comes first, so this is 5 March, not 3 May.
  EXPECT_EQ(Legacy::ParseTimestampOrDateTime("03/05/2024", {}, "MM/dd/yyyy", false), DateTime(2024, 3, 5));
  EXPECT_EQ(Legacy::ConvertToTimestamp("05/03/2024 10:20:30", {}), "1709626830");
}

struct Request : TimestampedData {
  int lives = 0;
};
// Names just its own field; the timestamp is written by the base, ahead of it.
DESCRIBE(Request, lives)

TEST_F(DateTexts, StandInRecords) {
  Request request;
  request.time = DateTime(2024, 3, 5, 9, 7, 3, Kind::Utc);
  request.lives = 5;
  auto json = ToJson(request);
  EXPECT_EQ(json, R"({"timestamp":"05/03/2024 09:07:03","lives":5})");
  EXPECT_EQ(FromJson<Request>(json).time.ToText(), "2024-03-05T09:07:03Z");
  EXPECT_EQ(world.Log(), "");
  // An unreadable timestamp doesn't stop the record from loading: the time stays at its default
  // and the log tells why.
  EXPECT_EQ(FromJson<Request>(R"({"timestamp":""})").time, DateTime());
  EXPECT_NE(world.Log().find("Caught: Failed to parse timestamp: "), std::string::npos);
}

TEST_F(DateTexts, DaysBeginWithMonday) {
  // 4 March 2024 was a Monday and the 10th the Sunday after it, so the week runs from 0 to 6.
  EXPECT_EQ(GetDayIndexWhenMondayIs0(DateTime(2024, 3, 4)), 0);
  EXPECT_EQ(GetDayIndexWhenMondayIs0(DateTime(2024, 3, 10)), 6);
}
