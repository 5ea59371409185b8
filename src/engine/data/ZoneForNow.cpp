#include "engine/DateTime.h"

// Until the device's clock is there.
[[gnu::weak]] TimeSpan DeviceClock::Zone(DateTime) { return {}; }
