// What the data of every kind of asset begins with.
#pragma once
#include <string>

struct AssetData {
  std::string path;  // below its folder in content/, without ending
  bool isMissing = false;
};
