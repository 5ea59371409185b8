/*
 * Wraps the server's named functions in typed calls: each builds its JSON, sends it with RpcAsync
 * and turns the text that comes back into a result. Errors of the call aren't caught here and
 * reach whoever awaits it. Session and texts are taken by value because they must last while the
 * coroutine waits; the client is a reference and has to outlive the call.
 */
#include "online/backend/NakamaClientRpcExtensions.h"

#include <strings.h>

#include "engine/Log.h"
#include "foundation/text/Trimmed.h"

using Rpc = NakamaClientRpcExtensions;

// A JSON object, member by member. What isn't set is left out.
class Payload {
 public:
  template <class T> Payload& Add(const char* name, const T& value) { return AddJson(name, ToJson(value)); }
  // An unset value adds no member at all, not even a null.
  template <class T> Payload& Add(const char* name, const std::optional<T>& value) {
    return value ? Add(name, *value) : *this;
  }
  // Preferred to the template for a Payload. An inner object without members is still sent, as {}.
  Payload& Add(const char* name, const Payload& inner) { return AddJson(name, inner.Json()); }
  std::string Json() const { return "{" + members + "}"; }

 private:
  Payload& AddJson(const char* name, const std::string& json) {
    // Only later members get a comma in front: a = 1 and b = 2 give "a":1,"b":2, and Json() adds
    // the outer braces.
    members += Format(members.empty() ? R"("{0}":{1})" : R"(,"{0}":{1})", name, json);
    return *this;
  }
  std::string members;
};

static std::vector<NakamaApiGroup> ReadTeams(const std::string& answer) {
  // A blank answer means no teams; parsing it as JSON would fail.
  return IsBlank(answer) ? std::vector<NakamaApiGroup>() : FromServerJson<std::vector<NakamaApiGroup>>(answer);
}

Task<NakamaApiGroup> Rpc::RpcCreateTeamAsync(GameServerClient& client, Session session, std::string name,
                                             std::string description, int capacity, bool isOpen, int minLevel,
                                             std::string region, std::string emblem) {
  // The chain returns a reference to the temporary, so auto has to copy it; with auto& it would
  // dangle after this statement.
  auto payload = Payload()
                     .Add("metadata", Payload().Add("score", 0).Add("min_level", minLevel))
                     .Add("user_id", session.UserId)
                     .Add("name", name)
                     .Add("lang", region)
                     .Add("description", description)
                     .Add("avatar_url", emblem)
                     .Add("open", isOpen)
                     .Add("maxMemberCount", capacity);
  co_return FromServerJson<NakamaApiGroup>(
      co_await client.RpcAsync(session, "GroupCreationWithValues", payload.Json()));
}
Task<> Rpc::RpcUpdateTeamAsync(GameServerClient& client, Session session, std::string teamId, TeamChange change) {
  auto payload = Payload()
                     .Add("group_id", teamId)
                     .Add("description", change.Description)
                     .Add("avatar_url", change.Emblem)
                     .Add("open", change.IsOpen)
                     .Add("metadata", Payload().Add("min_level", change.MinLevel));
  co_await client.RpcAsync(session, "GroupUpdating", payload.Json());
}
Task<> Rpc::RpcLeaveTeamAsync(GameServerClient& client, Session session, std::string teamId) {
  co_await client.RpcAsync(session, "GroupLeaving", Payload().Add("group_id", teamId).Json());
}
Task<> Rpc::RpcUpdateTeamScoreAsync(GameServerClient& client, Session session, std::string teamId) {
  // The argument is a bare JSON string, quotes included, not an object. Searching and the ban
  // check send theirs in the same way.
  co_await client.RpcAsync(session, "GroupUpdateScore", ToJson(teamId));
}
Task<Rpc::Teams> Rpc::RpcSearchTeams(GameServerClient& client, Session session, std::string text) {
  co_return ReadTeams(co_await client.RpcAsync(session, "GroupSearching", ToJson(text)));
}
Task<Rpc::Teams> Rpc::RpcFilterTeamsAsync(GameServerClient& client, Session session, int minLevel, std::string region) {
  auto payload = Payload().Add("min", minLevel).Add("location", region).Json();
  co_return ReadTeams(co_await client.RpcAsync(session, "GroupFilteringTopDown", payload));
}
Task<Rpc::Teams> Rpc::RpcSearchTeamsByIdAsync(GameServerClient& client, Session session, std::vector<std::string> ids) {
  // A bare JSON array, even for a single id.
  co_return ReadTeams(co_await client.RpcAsync(session, "GroupGetById", ToJson(ids)));
}
Task<std::optional<NakamaApiGroup>> Rpc::RpcSearchTeamByIdAsync(GameServerClient& client, Session session,
                                                                std::string id) {
  std::vector<std::string> ids(1, id);
  auto teams = co_await RpcSearchTeamsByIdAsync(client, session, ids);
  // An unknown id is no error but an empty result.
  if (teams.empty()) co_return std::nullopt;
  co_return teams[0];
}
Task<bool> Rpc::RpcIsBannedFromTeam(GameServerClient& client, Session session, std::string teamId) {
  auto answer = co_await client.RpcAsync(session, "GroupCheckBan", ToJson(teamId));
  // Only a clear "false" lets the player through. Whatever else comes, even an empty answer,
  // counts as banned and, unless it is "true", is logged.
  if (IsWord(answer, "false")) co_return false;
  if (!IsWord(answer, "true")) Log::Warning("Failed to parse bool: {0}\"", Trimmed(answer));
  co_return true;
}

// --- lives
struct FreePlayRequests {
  // The list arrives inside an object, as {"requests":[...]}, so reading it needs this type around
  // it.
  std::vector<FreePlayRequest> requests;
};
DESCRIBE(FreePlayRequests, requests)

Task<Rpc::SentLife> Rpc::RpcSendFreePlay(GameServerClient& client, Session session, std::string recipientId) {
  auto answer = co_await client.RpcAsync(session, "KeySending", Payload().Add("ownerId", recipientId).Json());
  // The answer is compared exactly, and any text but these two means Refused.
  if (answer == "success") co_return SentLife::Taken;
  co_return answer == "sent before" ? SentLife::TakenBefore : SentLife::Refused;
}
Task<std::vector<FreePlayRequest>> Rpc::RpcGetTeamFreePlayRequests(GameServerClient& client, Session session,
                                                                   std::string teamId) {
  auto payload = Payload().Add("groupId", teamId).Json();
  auto answer = co_await client.RpcAsync(session, "GroupDistributeFreePlay", payload);
  if (IsBlank(answer)) co_return std::vector<FreePlayRequest>();
  co_return FromJson<FreePlayRequests>(answer).requests;
}

// --- records
static Payload Metadata(const TumbixLeaderboardRecordMetadata& metadata) {
  // An empty id or name becomes an unset value, so Add leaves it out and the server gets no empty
  // text. The avatar index goes along even without a team, and the role is sent as its name, not
  // as a number.
  auto named = [](const std::string& text) { return text.empty() ? std::nullopt : std::optional(text); };
  return Payload()
      .Add("TeamId", named(metadata.TeamId))
      .Add("TeamName", named(metadata.TeamName))
      .Add("TeamAvatarIndex", metadata.TeamAvatarIndex)
      .Add("TeamUserRole", NameOf(metadata.TeamUserRole));
}
Task<std::string> Rpc::RpcWriteRecordAsync(GameServerClient& client, Session session, std::string region, int level,
                                           int stars, std::optional<TumbixLeaderboardRecordMetadata> metadata) {
  // The region serves as the leaderboard's id, the level as the score and the stars as the
  // subScore.
  auto payload =
      Payload().Add("leaderboardId", region).Add("userId", session.UserId).Add("score", level).Add("subScore", stars);
  // Without metadata the member is missing altogether, which differs from sending an empty object.
  if (metadata) payload.Add("metadata", Metadata(*metadata));
  co_return co_await client.RpcAsync(session, "rpc_write_record", payload.Json());
}
Task<> Rpc::RpcLeaderboardUpdateRecordMetadataAsync(GameServerClient& client, Session session,
                                                    TumbixLeaderboardRecordMetadata metadata) {
  auto payload = Payload().Add("userId", session.UserId).Add("metadata", Metadata(metadata));
  co_await client.RpcAsync(session, "rpc_update_record_metadata", payload.Json());
}
