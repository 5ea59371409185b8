// What shows a goal in bars and windows.
#pragma once
#include <string>

#include "engine/Content.h"

// Without a sub type it is for all of the main type. None for what nobody can ask for.
Sprite GoalIconOf(const std::string& mainType, const std::string& subType);
