#include "level/core/ScoreManager.h"

DESCRIBE(ScoreManager, CurrentScore)
