// Makes a level of today out of one of the older kind. Ground, fields, places, goals, moves and stars stay. What falls
// in becomes groups, what changes that becomes conditions; obstacles get regular names, and all that names them
// follows.
#pragma once
#include <string>

// Both are texts of level files. The same one gives the same result. Fails if it isn't of the older kind.
std::string ConvertLevel(const std::string& older, int levelNumber);
