// Which parts of each level have been downloaded. Nothing uses it today.
#pragma once
#include "engine/OrderedMap.h"

struct LevelStatus {
  bool IsSceneDownloaded = false, IsDataDownloaded = false;
  bool IsDownloadComplete() const { return IsSceneDownloaded && IsDataDownloaded; }
  friend LevelStatus operator+(LevelStatus a, LevelStatus b) {
    return {a.IsSceneDownloaded || b.IsSceneDownloaded, a.IsDataDownloaded || b.IsDataDownloaded};
  }
};

class LevelUpdateTracker {
 public:
  void UpdateLevelUpdateStatus(int level, LevelStatus added) { levels[level] = levels[level] + added; }
  const LevelStatus* Find(int level) const { return levels.Find(level); }  // none if nothing has come
  void Clear() { levels.Clear(); }

 private:
  OrderedMap<int, LevelStatus> levels;
};
