// The last level that there is: tests of all levels go up to it.
#pragma once
#include <filesystem>

#include "engine/Log.h"
#include "engine/data/Folders.h"

inline int LastLevel() {
  int level = 0;
  while (std::filesystem::exists(ContentFolder() / Format("level/levels/ScriptableLevel{0}.json", level + 1))) ++level;
  return level;
}
