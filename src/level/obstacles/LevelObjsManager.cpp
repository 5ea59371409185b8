#include "level/obstacles/LevelObjsManager.h"

DESCRIBE(LevelObjsManager)
