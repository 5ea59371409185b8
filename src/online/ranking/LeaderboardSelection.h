// The member of the player's team whose row he has tapped last: whom promotions and the like are about.
#pragma once
#include "online/ranking/TumbixLeaderboardRecord.h"

struct LeaderboardSelection {
  static inline std::optional<TumbixLeaderboardRecord> SelectedRecord;
};
