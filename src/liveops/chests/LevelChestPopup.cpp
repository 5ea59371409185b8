/*
 * Only describes the popup's fields; UpdateText stands in the header.
 */
#include "liveops/chests/LevelChestPopup.h"

DESCRIBE(LevelChestPopup, title, description, usePreviousLevelNumber)
