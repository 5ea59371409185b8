/*
 * Turns the tournament's structs into JSON text and back. Each FromText parses the text, begins
 * with a default struct and has Take fill one member per key; ToText writes the same keys, so its
 * result can be read again. Version is in neither, as the manager counts it.
 */
#include "online/tournament/TeamTournamentRecords.h"

#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

// A missing key leaves the member's default. A key that holds null throws, and so does a text that
// is no JSON object.
template <class T> static void Take(const Json& record, const char* name, T& member) {
  member = record.value(name, member);
}
// Chosen over the template for lists of records, whose parser wants text: the part is written out
// again with dump, and a missing key becomes "[]".
static void Take(const Json& record, const char* name, LeaderboardRecords& members) {
  members = TumbixLeaderboardRecord::ListFromJson(record.value(name, Json::array()).dump());
}

TeamTournamentPerTeamData TeamTournamentPerTeamData::FromText(std::string_view json) {
  auto record = Json::parse(json);
  TeamTournamentPerTeamData data;
  Take(record, "timestamp", data.Timestamp);
  Take(record, "end_time", data.EndTime);
  Take(record, "expiry", data.Expiry);
  Take(record, "bucket_id", data.BucketID);
  Take(record, "bucket_teams", data.BucketTeamIDs);
  Take(record, "team_players", data.TeamPlayerIDs);
  return data;
}
std::string TeamTournamentPerTeamData::ToText() const {
  return Json{{"timestamp", Timestamp}, {"end_time", EndTime},           {"expiry", Expiry},
              {"bucket_id", BucketID},  {"bucket_teams", BucketTeamIDs}, {"team_players", TeamPlayerIDs}}
      .dump();
}

TeamTournamentRecords TeamTournamentRecords::FromText(std::string_view json) {
  auto record = Json::parse(json);
  TeamTournamentRecords records;
  Take(record, "tournament", records.Tournament);
  Take(record, "my_team", records.MyTeam);
  return records;
}
std::string TeamTournamentRecords::ToText() const {
  // ListToJson gives text, so it is parsed before it goes in. Otherwise the list would end up as
  // one quoted string.
  auto list = &TumbixLeaderboardRecord::ListToJson;
  return Json{{"tournament", Json::parse(list(Tournament))}, {"my_team", Json::parse(list(MyTeam))}}.dump();
}

TeamTournamentRewardData TeamTournamentRewardData::FromText(std::string_view json) {
  auto record = Json::parse(json);
  TeamTournamentRewardData reward;
  // The default of true means that there is no reward, but here one was found. It must be set
  // before Take, so that {"team_rank":2} reads as rank 2 and not yet claimed.
  reward.IsClaimed = false;
  Take(record, "team_id", reward.TeamId);
  Take(record, "team_rank", reward.TeamRank);
  Take(record, "is_claimed", reward.IsClaimed);
  Take(record, "is_old", reward.IsOld);
  return reward;
}
std::string TeamTournamentRewardData::ToText() const {
  return Json{{"team_id", TeamId}, {"team_rank", TeamRank}, {"is_claimed", IsClaimed}, {"is_old", IsOld}}.dump();
}
