/*
 * Remembers when the first session was and, on later calls, tells the attribution service when the
 * player is back within certain days after it. CheckAdjustSessionEvent measures the elapsed time
 * once and gives it to TrySendEvent for each milestone, which has its own stored flag.
 */
#include "analytics/AdjustSessionEventManager.h"

#include "analytics/EventManager.h"
#include "engine/Describe.h"
#include "foundation/time/Clock.h"
#include "foundation/time/DateTimeSerializer.h"

DESCRIBE(AdjustSessionEventManager, CheckAdjustSessionEvent)

static constexpr Stored<int> sessionForAdjustEvent{"SessionForAdjustEvent"};  // 1 once the first session is known
static constexpr Stored<std::string> firstSessionDate{"FirstSessionDate"};

TimeSpan AdjustSessionEventManager::SinceFirstSession() {
  auto now = Clock::UtcNow();
  return now -
         DateTimeSerializer::Legacy::ParseTimestampOrDateTime(firstSessionDate.Get(), now, "dd.MM.yyyy HH:mm", false);
}

// The window is one day long: for 6 days it runs from 144 hours up to, but not including, 168. Who
// isn't there within it never triggers that milestone.
static void TrySendEvent(const Stored<int>& isSent, TimeSpan elapsed, int days, Milestone milestone) {
  if (isSent != 0 || elapsed < TimeSpan::Days(days) || elapsed >= TimeSpan::Days(days + 1)) return;
  isSent = 1;
  EventManager::AdjustEvent(milestone);
}

void AdjustSessionEventManager::CheckAdjustSessionEvent() {
  if (sessionForAdjustEvent == 0) {
    // Written before the flag, so that a set flag means there is a date to reckon from.
    firstSessionDate = std::to_string(Clock::UtcNow().UnixSeconds());
    sessionForAdjustEvent = 1;
    return;
  }
  auto elapsed = SinceFirstSession();
  TrySendEvent(Stored<int>("FirstDayEventSent"), elapsed, 1, Milestone::FirstDay);
  TrySendEvent(Stored<int>("SecondDayEventSent"), elapsed, 2, Milestone::SecondDay);
  TrySendEvent(Stored<int>("SeventhDayEventSent"), elapsed, 6, Milestone::SeventhDay);
}
