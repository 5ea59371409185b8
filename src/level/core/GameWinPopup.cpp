#include "level/core/GameWinPopup.h"

DESCRIBE(GameWinPopup, Star)
