/*
 * Names the members that are read as data; isThere isn't among them, as AfterReading sets it.
 */
#include "online/backend/NakamaModuleData.h"

DESCRIBE(NakamaModuleData, scheme, expectedCertHash, serverKey, host, port, isCloud, isMaintenance,
         leaderboardEntryLimit, requestPeriod, teamCapacity, AfterReading)
