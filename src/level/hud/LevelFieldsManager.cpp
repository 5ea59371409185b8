/*
 * Holds nothing but the description of the level's two field indices.
 */
#include "level/hud/LevelFieldsManager.h"

DESCRIBE(LevelFieldsManager, CurrentFieldIndex, MaxFieldIndex)
