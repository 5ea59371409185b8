// Levels that come to the device in bundles. Nothing uses it today.
#pragma once
#include <string>
#include <vector>

struct BundledLevelData {
  std::string Path;
  int Version = 0, LevelNumber = 0;

  friend bool operator==(const BundledLevelData& a, const BundledLevelData& b) {  // wherever the two lie
    return a.Version == b.Version && a.LevelNumber == b.LevelNumber;
  }
};

using LevelVersionData = std::vector<int>;

struct AssetBundleDownloadConfig {
  std::string uriRoot;  // where all bundles lie
};
