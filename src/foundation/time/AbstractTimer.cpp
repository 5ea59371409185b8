/*
 * Writes the time left into the label when a timer is enabled and at each slow update.
 */
#include "foundation/time/AbstractTimer.h"

DESCRIBE(AbstractTimer, textTimer)
DESCRIBE(TimeSpanProviderBehaviour)
DESCRIBE(GenericTimer, source)

static std::string TextOf(TimeSpan left) {
  // Rounded up, so 25 hours read as 2 days. Exactly one day is still written as 24:00:00.
  if (left > TimeSpan::Days(1)) return Format(Texts::Get("{0} Days"), int(std::ceil(left.TotalDays())));
  auto seconds = left.ticks / TimeSpan::PerSecond;
  auto twoDigits = [](std::int64_t number) { return (number < 10 ? "0" : "") + std::to_string(number); };
  return Format("{0}:{1}:{2}", twoDigits(seconds / 3600), twoDigits(seconds / 60 % 60), twoDigits(seconds % 60));
}

void AbstractTimer::Show() {
  // Once the time is over it stays at 00:00:00.
  if (textTimer) textTimer->Text = TextOf(std::max(RemainingTime(), TimeSpan()));
}
