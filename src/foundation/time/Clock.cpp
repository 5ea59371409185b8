/*
 * Asks DefaultDateTimeNowProvider for the ordinary time and NetworkTimeManager for the network's.
 */
#include "foundation/time/Clock.h"

#include "foundation/time/DefaultDateTimeNowProvider.h"
#include "foundation/time/NetworkTimeManager.h"

DateTime Clock::UtcNow() { return DefaultDateTimeNowProvider::Instance->UtcNow(); }
DateTime Clock::Now() { return DefaultDateTimeNowProvider::Instance->Now(); }
DateTime Clock::Today() { return DefaultDateTimeNowProvider::Instance->Today(); }

std::optional<DateTime> Clock::KnownNetworkUtcNow() {
  auto network = NetworkTimeManager::Instance;
  // Without a manager the answer is the same as before the first reply: no time is known.
  return network ? network->KnownUtcNow() : std::nullopt;
}
bool Clock::IsNetworkTimeDue() {
  auto network = NetworkTimeManager::Instance;
  return network && network->IsAnswerDue();
}
// The fallback is DeviceClock and not UtcNow(), which may give a tester's time.
DateTime Clock::NetworkUtcNow() { return KnownNetworkUtcNow().value_or(DeviceClock::UtcNow()); }
