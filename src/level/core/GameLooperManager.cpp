#include "level/core/GameLooperManager.h"

DESCRIBE(LooperData, isAnyInfectedExploded)
DESCRIBE(GameLooperManager, LooperData)
