#include "foundation/time/DayChangeListener.h"

#include "foundation/time/DefaultDateTimeNowProvider.h"

DESCRIBE(DayChangeListener)
DESCRIBE(DayChangeListenerUtc)

static DateTime LocalDay() { return DeviceClock::Now().Date(); }
static DateTime UtcDay() { return DefaultDateTimeNowProvider::Instance->UtcNow().Date(); }

void DayChangeListener::OnEnabled() { today = LocalDay(); }
void DayChangeListener::SlowUpdate() {
  if (std::exchange(today, LocalDay()) != today) DayChanged.Raise();
}

void DayChangeListenerUtc::OnEnabled() { today = UtcDay(); }
void DayChangeListenerUtc::SlowUpdate() {
  if (std::exchange(today, UtcDay()) != today) DayChanged.Raise();
}
