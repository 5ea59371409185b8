/*
 * Turns typed calls into requests to the game server's modules and their text answers back into
 * values. Each method builds a JSON payload, awaits RpcAsync under a fixed module name and reads
 * the answer as far as its caller needs it. Nothing is kept between calls. The client is taken by
 * reference and has to outlive the awaited task, while the other arguments are copies that the
 * coroutine owns. Exceptions aren't caught here, so a caller can tell a failed call from an empty
 * or refusing answer.
 */
#include "online/teams/NakamaClientRpcExtensions.h"

#include <strings.h>

#include <nlohmann/json.hpp>

#include "engine/Log.h"
#include "foundation/text/Trimmed.h"

using Rpc = NakamaClientRpcExtensions;

using Json = nlohmann::ordered_json;

// Leaves the key out instead of writing null. It is the optional that counts, not its value:
// IsOpen set to false writes "open": false, and an emptied description is sent as "".
template <class T> static void SetIfThere(Json& payload, const char* name, const std::optional<T>& value) {
  if (value) payload[name] = *value;
}

// A blank answer means no teams. It is caught before parsing, since an empty text isn't valid
// JSON.
static std::vector<NakamaApiGroup> ReadTeams(const std::string& answer) {
  return IsBlank(answer) ? std::vector<NakamaApiGroup>() : FromServerJson<std::vector<NakamaApiGroup>>(answer);
}

Task<NakamaApiGroup> Rpc::RpcCreateTeamAsync(GameServerClient& client, Session session, std::string name,
                                             std::string description, int capacity, bool isOpen, int minLevel,
                                             std::string region, std::string emblem) {
  // Braces that hold only pairs starting with a string become a JSON object, so a minLevel of 20
  // gives "metadata": {"score": 0, "min_level": 20}. Each team is created with a score of 0.
  Json payload{{"metadata", {{"score", 0}, {"min_level", minLevel}}},
               {"user_id", session.UserId},
               {"name", name},
               {"lang", region},
               {"description", description},
               {"avatar_url", emblem},
               {"open", isOpen},
               {"maxMemberCount", capacity}};
  co_return FromServerJson<NakamaApiGroup>(
      co_await client.RpcAsync(session, "GroupCreationWithValues", payload.dump()));
}
Task<> Rpc::RpcUpdateTeamAsync(GameServerClient& client, Session session, std::string teamId, TeamChange change) {
  // The metadata is an explicit empty object, so it goes out as {} if no new level is set, and the
  // line for min_level has an object to write into.
  Json payload{{"group_id", teamId}, {"metadata", Json::object()}};
  SetIfThere(payload, "description", change.Description);
  SetIfThere(payload, "avatar_url", change.Emblem);
  SetIfThere(payload, "open", change.IsOpen);
  SetIfThere(payload["metadata"], "min_level", change.MinLevel);
  co_await client.RpcAsync(session, "GroupUpdating", payload.dump());
}
Task<> Rpc::RpcLeaveTeamAsync(GameServerClient& client, Session session, std::string teamId) {
  // A single pair in the outer braces still makes an object, {"group_id": "abc"}, and not a list.
  Json payload{{"group_id", teamId}};
  co_await client.RpcAsync(session, "GroupLeaving", payload.dump());
}
Task<> Rpc::RpcUpdateTeamScoreAsync(GameServerClient& client, Session session, std::string teamId) {
  // The payload is the id alone as a JSON value, without an object around it. The searches by text
  // and by ids and the ban check do the same.
  co_await client.RpcAsync(session, "GroupUpdateScore", ToJson(teamId));
}
Task<Rpc::Teams> Rpc::RpcSearchTeams(GameServerClient& client, Session session, std::string text) {
  co_return ReadTeams(co_await client.RpcAsync(session, "GroupSearching", ToJson(text)));
}
Task<Rpc::Teams> Rpc::RpcFilterTeamsAsync(GameServerClient& client, Session session, int minLevel, std::string region) {
  Json payload{{"min", minLevel}, {"location", region}};
  co_return ReadTeams(co_await client.RpcAsync(session, "GroupFilteringTopDown", payload.dump()));
}
Task<Rpc::Teams> Rpc::RpcSearchTeamsByIdAsync(GameServerClient& client, Session session, std::vector<std::string> ids) {
  co_return ReadTeams(co_await client.RpcAsync(session, "GroupGetById", ToJson(ids)));
}
// Asks for a list of one and takes its first team. nullopt means that the answer held no team; a
// call that fails throws instead.
Task<std::optional<NakamaApiGroup>> Rpc::RpcSearchTeamByIdAsync(GameServerClient& client, Session session,
                                                                std::string id) {
  std::vector<std::string> ids(1, id);
  auto teams = co_await RpcSearchTeamsByIdAsync(client, session, ids);
  if (teams.empty()) co_return std::nullopt;
  co_return teams[0];
}
Task<bool> Rpc::RpcIsBannedFromTeam(GameServerClient& client, Session session, std::string teamId) {
  auto answer = co_await client.RpcAsync(session, "GroupCheckBan", ToJson(teamId));
  // Only "false" lets the player through. "true" gives true quietly, and an answer such as "maybe"
  // gives true with a warning.
  if (IsWord(answer, "false")) co_return false;
  if (!IsWord(answer, "true")) Log::Warning("Failed to parse bool: {0}\"", Trimmed(answer));
  co_return true;
}

// --- lives
Task<Rpc::SentLife> Rpc::RpcSendFreePlay(GameServerClient& client, Session session, std::string recipientId) {
  Json payload{{"ownerId", recipientId}};
  auto answer = co_await client.RpcAsync(session, "KeySending", payload.dump());
  // The texts are compared exactly, without trimming, and whatever is neither of the two counts as
  // Refused, even an empty answer. Send then removes its note and pays nothing, so a lost answer
  // must reach it as an exception and never as Refused.
  if (answer == "success") co_return SentLife::Taken;
  co_return answer == "sent before" ? SentLife::TakenBefore : SentLife::Refused;
}
Task<std::vector<FreePlayRequest>> Rpc::RpcGetTeamFreePlayRequests(GameServerClient& client, Session session,
                                                                   std::string teamId) {
  Json payload{{"groupId", teamId}};
  auto answer = co_await client.RpcAsync(session, "GroupDistributeFreePlay", payload.dump());
  // Blank stands for no requests. Otherwise the list comes wrapped in an object and is taken out
  // of its "requests".
  if (IsBlank(answer)) co_return std::vector<FreePlayRequest>();
  co_return FromJson<FreePlayRequests>(answer).requests;
}

// --- records
static Json Metadata(const TumbixLeaderboardRecordMetadata& metadata) {
  // The role is written by name, not as a number. Avatar index and role are always there, while an
  // empty team id or name is left out, so a player without a team sends just the first two.
  Json written{{"TeamAvatarIndex", metadata.TeamAvatarIndex}, {"TeamUserRole", NameOf(metadata.TeamUserRole)}};
  if (!metadata.TeamId.empty()) written["TeamId"] = metadata.TeamId;
  if (!metadata.TeamName.empty()) written["TeamName"] = metadata.TeamName;
  return written;
}
Task<std::string> Rpc::RpcWriteRecordAsync(GameServerClient& client, Session session, std::string region, int level,
                                           int stars, std::optional<TumbixLeaderboardRecordMetadata> metadata) {
  Json payload{{"leaderboardId", region}, {"userId", session.UserId}, {"score", level}, {"subScore", stars}};
  // Without metadata the key is missing altogether, which differs from metadata whose team is
  // empty: that one still sends index and role.
  if (metadata) payload["metadata"] = Metadata(*metadata);
  // The answer is handed on as raw text for the caller to read.
  co_return co_await client.RpcAsync(session, "rpc_write_record", payload.dump());
}
Task<> Rpc::RpcLeaderboardUpdateRecordMetadataAsync(GameServerClient& client, Session session,
                                                    TumbixLeaderboardRecordMetadata metadata) {
  // Carries neither score nor board, only whose metadata it is and what it becomes.
  Json payload{{"userId", session.UserId}, {"metadata", Metadata(metadata)}};
  co_await client.RpcAsync(session, "rpc_update_record_metadata", payload.dump());
}
