// Levels of the older kind have settings of locks and water in their record, which win over those of the obstacles.
#pragma once
#include "classic/LevelJsonDataClass.h"
#include "level/files/SaveData.h"

// Puts them where the obstacles have theirs: before anything is made of those.
void ApplySettings(const LevelJsonDataClass& record, std::vector<LevelObjSaveData>& levelObjects);
