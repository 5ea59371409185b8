/*
 * Supplies today's date for both watches; their base compares it with the day it saw last.
 */
#include "foundation/time/DayChangeListener.h"

#include "foundation/time/DefaultDateTimeNowProvider.h"

DESCRIBE(DayChangeListener)
DESCRIBE(DayChangeListenerUtc)

DateTime DayChangeListener::Today() { return DeviceClock::Now().Date(); }
DateTime DayChangeListenerUtc::Today() { return DefaultDateTimeNowProvider::Instance->UtcNow().Date(); }
