// What a scene is, by what its name contains.
#pragma once
#include <string_view>

inline bool IsMapName(std::string_view name) { return name.find("Map") != name.npos; }
inline bool IsLevelName(std::string_view name) { return name.find("Level") != name.npos; }
inline bool IsMiniGameName(std::string_view name) { return name.find("MiniGame") != name.npos; }
