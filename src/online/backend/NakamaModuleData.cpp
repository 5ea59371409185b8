#include "online/backend/NakamaModuleData.h"

DESCRIBE(NakamaModuleData, scheme, serverKey, host, port, isMaintenance, leaderboardEntryLimit, requestPeriod)
