// Dates, spans of time, and the device's clock.
#pragma once
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

// In steps of 100 nanoseconds.
struct TimeSpan {
  std::int64_t ticks = 0;

  static constexpr std::int64_t PerSecond = 10'000'000;
  static constexpr TimeSpan Seconds(double n) { return {std::int64_t(n * PerSecond + (n < 0 ? -0.5 : 0.5))}; }
  static constexpr TimeSpan Minutes(double n) { return Seconds(n * 60); }
  static constexpr TimeSpan Hours(double n) { return Seconds(n * 3600); }
  static constexpr TimeSpan Days(double n) { return Seconds(n * 86400); }
  constexpr double TotalSeconds() const { return double(ticks) / PerSecond; }
  constexpr double TotalMinutes() const { return TotalSeconds() / 60; }
  constexpr double TotalDays() const { return TotalSeconds() / 86400; }
  friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.ticks + b.ticks}; }
  friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.ticks - b.ticks}; }
  friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;
};

// A moment from the years 1 to 9999. Arithmetic that leaves them fails.
class DateTime {
 public:
  enum class Kind { Unspecified, Utc, Local };

  constexpr DateTime() = default;  // the first moment of the year 1
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, Kind kind = Kind::Unspecified);
  static DateTime FromTicks(std::int64_t ticks, Kind kind = Kind::Unspecified);  // since the beginning of the year 1
  static DateTime FromUnixSeconds(std::int64_t seconds);                         // UTC
  static DateTime FromText(std::string_view iso);  // "2026-12-18T11:00:00Z"; fails on anything else
  std::string ToText() const;
  static DateTime Max();

  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const;
  int Minute() const;
  int Second() const;
  int DayOfWeek() const;  // 0 is Sunday
  DateTime Date() const;  // its midnight
  TimeSpan TimeOfDay() const;
  std::int64_t Ticks() const { return ticks; }
  std::int64_t UnixSeconds() const;  // whole ones
  Kind GetKind() const { return kind; }
  DateTime ToUtc() const;  // by the device's time zone; one of unspecified kind counts as local
  DateTime ToLocal() const;

  friend DateTime operator+(DateTime a, TimeSpan b);
  friend DateTime operator-(DateTime a, TimeSpan b);
  friend TimeSpan operator-(DateTime a, DateTime b) { return {a.ticks - b.ticks}; }
  friend bool operator==(DateTime a, DateTime b) { return a.ticks == b.ticks; }
  friend std::strong_ordering operator<=>(DateTime a, DateTime b) { return a.ticks <=> b.ticks; }

 private:
  std::int64_t ticks = 0;
  Kind kind = Kind::Unspecified;
};

// The device's own clock, which players can set wrong. Scenarios and tests stop it and set it; it then moves with game
// time.
class DeviceClock {
 public:
  static DateTime UtcNow();
  static DateTime Now();  // local
  // Seconds since some moment. They go on while the game is away, and no player can set them.
  static double Uptime();
  static TimeSpan Zone(DateTime utc);  // ahead of UTC at that moment
  static void Set(DateTime utc);
  static void Advance(TimeSpan span);  // by the player's hand
  static void Pass(TimeSpan span);     // so long a time goes by
  static void SetZone(TimeSpan aheadOfUtc);
};
