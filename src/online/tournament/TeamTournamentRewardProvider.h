// What a team tournament's places bring.
#pragma once
#include "foundation/rewards/GiftAmount.h"
#include "online/tournament/TeamTournamentRecords.h"

class TeamTournamentRewardProvider {
 public:
  static const std::vector<GiftAmount>& TopRewards();  // from the first place on
  static GiftAmount GetRewardForRank(int rank);        // nothing from the sixth place on
  static GiftAmount GetRewardForRank(const TeamTournamentRewardData& reward) {
    return GetRewardForRank(reward.TeamRank);
  }
};
