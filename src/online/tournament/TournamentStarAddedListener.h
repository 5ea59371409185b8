// Stars on their way to the team tournament. There is none yet, so only testers add some.
#pragma once
#include "engine/Service.h"
#include "online/tournament/StarDiskCache.h"

class TournamentStarAddedListener {
 public:
  static inline Service<StarDiskCache> StarCache{[] { return std::make_unique<StarDiskCache>(30); }};
  static void OnStarAdded(int count);  // of a level, and sends them; other counts than 1 to 3 do nothing
  static void StoreStarCountInCache(int count);
};
