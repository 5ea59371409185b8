/*
 * Moves a clock's UTC time into the device's zone, for Now and ActualNow.
 */
#include "foundation/time/IDateTimeNowProvider.h"

#include "foundation/time/TimeUtilities.h"

static DateTime InDeviceZone(DateTime utc) {
  // At an offset of 2 hours, 10:00 UTC becomes 12:00, marked as local.
  return DateTime::FromTicks((utc + TimeZoneOffset()).Ticks(), DateTime::Kind::Local);
}
DateTime IDateTimeNowProvider::Now() const { return InDeviceZone(UtcNow()); }
DateTime INetworkTimeManager::ActualNow() const { return InDeviceZone(ActualUtcNow()); }
