/*
 * Holds a tester's moment for this clock and says whether it passes for the network's time.
 */
#include "foundation/time/DefaultDateTimeNowProvider.h"

#include "foundation/text/QelUtil.h"

DESCRIBE(DefaultDateTimeNowProvider, timeOption, Mock, Unmock, UtcNow, ActualUtcNow, IsUsingNetworkTime)

bool DefaultDateTimeNowProvider::IsUsingNetworkTime() const {
  return !QelUtil::IsTestUser() || timeOption != TestUserTimeOption::DeviceTime;
}
void DefaultDateTimeNowProvider::SetMockUtcNow(std::optional<DateTime> utc) {
  mockUtcNow = utc;
  // Only the kind changes, not the ticks: 09:00 of any kind becomes 09:00 UTC.
  if (mockUtcNow) mockUtcNow = DateTime::FromTicks(mockUtcNow->Ticks(), DateTime::Kind::Utc);
}
