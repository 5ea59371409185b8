/*
 * Lists the flags of AfterLevel for DESCRIBE, without logic of its own.
 */
#include "map/AfterLevel.h"

DESCRIBE(AfterLevel, isNewLevelCompleted, playerIconCanMove, harvestTutorial, harvestHaltLevelButtons)
