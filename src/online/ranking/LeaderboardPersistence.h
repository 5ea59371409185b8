// The boards' last lists, kept on the device: they are there at once at the next start.
#pragma once
#include "online/ranking/TumbixLeaderboardRecord.h"

class LeaderboardPersistence {
 public:
  static void SaveLeaderboard(const LeaderboardRecords& records, const std::string& file);
  static LeaderboardRecords LoadLeaderboard(const std::string& file);  // empty without one, and if it is damaged
};
