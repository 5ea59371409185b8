// Small questions about moments.
#pragma once
#include "engine/DateTime.h"

TimeSpan TimeZoneOffset();  // of the device, ahead of UTC now: not at the moment that it is added to
DateTime MaxValueUtc();
int GetDayIndexWhenMondayIs0(DateTime day);
DateTime NextMonday(DateTime day);                               // its midnight; after a Monday, the one a week later
std::string TimerText(TimeSpan left);                            // "04:10", "25:00:00"
bool IsApproximately(DateTime a, DateTime b, TimeSpan epsilon);  // also if they are exactly so far apart
