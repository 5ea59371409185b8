// On each row of a board: whom it shows.
#pragma once
#include "engine/Component.h"
#include "online/ranking/TumbixLeaderboardRecord.h"

class LeaderboardPlayerDataContainer : public Component {
 public:
  TumbixLeaderboardRecord Data;
};
