// What assets of all kinds have in common. It stays where it is for as long as the program runs.
#pragma once
#include <string>

struct AssetData {
  std::string path;  // below its folder in content/, without ending
};
