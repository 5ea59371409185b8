// A team with what its members have reached.
#pragma once
#include "online/ranking/TumbixLeaderboardRecord.h"

struct NakamaTeamRecords {
  NakamaTeamRecords() {}
  std::shared_ptr<NakamaTeam> Team;
  LeaderboardRecords MemberRecords;  // of all members; at level 0 those without a score
  int HighestMinLevel() const;       // that the team can ask of others, so that each member could still join
};
