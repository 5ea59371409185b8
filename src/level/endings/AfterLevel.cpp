/*
 * Describes the four flags that a level and the map share.
 */
#include "level/endings/AfterLevel.h"

DESCRIBE(AfterLevel, isNewLevelCompleted, playerIconCanMove, harvestTutorial, harvestHaltLevelButtons)
