#include <chrono>
#include <ctime>

#include "engine/DateTime.h"
#include "engine/Service.h"
#include "engine/Time.h"

struct ClockSetting : Entity {        // of this run of the game
  std::optional<DateTime> stoppedAt;  // none: the device's own time
  double gameTime = 0;                // when it was stopped
  TimeSpan ahead;                     // of the device's own time
  std::optional<TimeSpan> zone;
  double uptimeAhead = 0;  // of what has been counted
};
static Service<ClockSetting> setting([] { return std::make_unique<ClockSetting>(); });

static TimeSpan PlayedSince(double gameTime) {
  double milliseconds = std::round((Time::Now() - gameTime) * 1000);  // frames add up to a little less or more
  return TimeSpan{std::int64_t(milliseconds) * (TimeSpan::PerSecond / 1000)};
}

DateTime DeviceClock::UtcNow() {
  if (setting->stoppedAt) return *setting->stoppedAt + PlayedSince(setting->gameTime);
  using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::PerSecond>>;
  auto since1970 = std::chrono::duration_cast<Ticks>(std::chrono::system_clock::now().time_since_epoch());
  return DateTime::FromUnixSeconds(0) + TimeSpan{since1970.count()} + setting->ahead;
}
DateTime DeviceClock::Now() { return UtcNow().ToLocal(); }
double DeviceClock::Uptime() {
  if (setting->stoppedAt) return Time::Now() + setting->uptimeAhead;
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);  // unlike others it counts while the device sleeps
  return double(now.tv_sec) + double(now.tv_nsec) / 1e9 + setting->uptimeAhead;
}
TimeSpan DeviceClock::Zone(DateTime utc) {
  if (setting->zone) return *setting->zone;
  std::time_t seconds = utc.UnixSeconds();
  std::tm local{};
  localtime_r(&seconds, &local);
  return {local.tm_gmtoff * TimeSpan::PerSecond};
}
void DeviceClock::Set(DateTime utc) {
  double uptime = Uptime();
  setting->stoppedAt = utc;
  setting->gameTime = Time::Now();
  setting->uptimeAhead += uptime - Uptime();
}
void DeviceClock::Advance(TimeSpan span) {
  if (setting->stoppedAt) setting->stoppedAt = *setting->stoppedAt + span;
  else setting->ahead = setting->ahead + span;
}
void DeviceClock::Pass(TimeSpan span) {
  Advance(span);
  setting->uptimeAhead += std::max(span.TotalSeconds(), 0.0);
}
void DeviceClock::SetZone(TimeSpan aheadOfUtc) { setting->zone = aheadOfUtc; }
