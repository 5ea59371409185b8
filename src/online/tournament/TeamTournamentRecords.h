// What the game server tells of a team tournament. FromText reads its JSON, and fails on anything else.
#pragma once
#include "online/ranking/TumbixLeaderboardRecord.h"

struct TeamTournamentPerTeamData {  // against whom the player's team plays, and until when
  TeamTournamentPerTeamData() {}
  static TeamTournamentPerTeamData FromText(std::string_view json);
  std::string ToText() const;

  std::int64_t Timestamp = 0, EndTime = 0;  // Unix seconds
  std::int64_t Expiry = 0;                  // after that it has to be asked for anew
  std::string BucketID;
  std::vector<std::string> BucketTeamIDs, TeamPlayerIDs;
};

struct TeamTournamentRecords {
  TeamTournamentRecords() {}
  static TeamTournamentRecords FromText(std::string_view json);
  std::string ToText() const;

  LeaderboardRecords Tournament;  // the teams, with their stars as scores
  LeaderboardRecords MyTeam;      // the members of the player's team, likewise
  int Version = 0;                // grows with each list that comes
};

struct TeamTournamentRewardData {  // what the player's team has won; "no such thing" counts as claimed
  TeamTournamentRewardData() {}
  static TeamTournamentRewardData FromText(std::string_view json);
  std::string ToText() const;

  std::string TeamId;
  int TeamRank = 0;
  bool IsClaimed = true, IsOld = false;
};
