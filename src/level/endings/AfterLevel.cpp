#include "level/endings/AfterLevel.h"

DESCRIBE(AfterLevel, playerIconCanMove, harvestTutorial, harvestHaltLevelButtons)
