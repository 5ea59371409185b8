/*
 * Each function puts one question to the game server and turns the text it answers into a typed
 * value. The league's calls go through RpcAsync by name, with a JSON payload only where a score is
 * written; the testers' functions at the end read the GLOBAL board instead. Nothing is kept
 * between calls, so their order is up to the caller. A failed league call reaches the caller as an
 * exception, while the testers' score readers log it and answer none.
 */
#include "online/league/NakamaClientRpcExtensionsChampionsLeague.h"

#include <nlohmann/json.hpp>

#include "engine/Log.h"
#include "engine/ReadNumber.h"
#include "foundation/text/Trimmed.h"

using Rpc = NakamaClientRpcExtensionsChampionsLeague;

DESCRIBE(ChampionsLeagueMainData, BucketIds, Expiry)
DESCRIBE(NakamaChampionPlayerResult, Rank, Expiry, BucketId)

std::string NakamaChampionPlayerResult::ToString() const {
  return Format("(Rank={0}, Expiry={1}, BucketId={2})", Rank, Expiry, BucketId);
}

// Expects a JSON list. The records are changed in place, by reference, so the list handed back
// already has what ApplySelfMetadata sets.
static LeaderboardRecords ReadRecords(const std::string& answer) {
  auto records = TumbixLeaderboardRecord::ListFromJson(answer);
  for (auto& record : records) record.ApplySelfMetadata();
  return records;
}

Task<TumbixLeaderboardRecord> Rpc::RpcWriteRecordChampionsLeagueAsync(GameServerClient& client, Session session,
                                                                      std::string username, int score,
                                                                      std::optional<std::string> metadata) {
  // The metadata key is sent even without a value, as in
  // {"username":"Ann","score":7,"metadata":null}. If there is a value, it goes in as a JSON
  // string, not as a nested object.
  nlohmann::ordered_json payload{{"username", username}, {"score", score}, {"metadata", nullptr}};
  if (metadata) payload["metadata"] = *metadata;
  auto answer = co_await client.RpcAsync(session, "rpc_write_record_cl", payload.dump());
  // The server answers with a single object but the reader takes lists, hence the brackets. If no
  // record comes out of it, at(0) throws instead of handing back an empty record.
  co_return ReadRecords("[" + answer + "]").at(0);
}
Task<LeaderboardRecords> Rpc::RpcListRecordsChampionsLeagueAsync(GameServerClient& client, Session session) {
  co_return ReadRecords(co_await client.RpcAsync(session, "rpc_list_records_cl"));
}

Task<std::optional<NakamaChampionPlayerResult>> Rpc::RpcGetRewardRankChampionsLeagueAsync(GameServerClient& client,
                                                                                          Session session) {
  auto answer = co_await client.RpcAsync(session, "rpc_get_winner_rank_cl");
  // Only a blank text or a bare null counts as no result; whatever else comes has to be read as
  // one.
  if (IsBlank(answer) || Trimmed(answer) == "null") co_return std::nullopt;
  co_return FromJson<NakamaChampionPlayerResult>(answer);
}
Task<LeaderboardRecords> Rpc::RpcGetRewardRecordsChampionsLeagueAsync(GameServerClient& client, Session session) {
  co_return TumbixLeaderboardRecord::ListFromJson(co_await client.RpcAsync(session, "rpc_get_reward_records_cl"));
}

Task<ChampionsLeagueMainData> Rpc::RpcGetChampionsLeagueDataAsync(GameServerClient& client, Session session) {
  co_return FromJson<ChampionsLeagueMainData>(co_await client.RpcAsync(session, "rpc_get_data_cl"));
}
Task<int> Rpc::RpcGetChampionsLeagueIterationAsync(GameServerClient& client, Session session) {
  auto answer = co_await client.RpcAsync(session, "rpc_get_iteration_cl");
  // Zero could pass for a real round, so an answer that isn't a number throws and takes the text
  // along for the log.
  if (auto number = ReadNumber<int>(Trimmed(answer))) co_return *number;
  throw std::runtime_error("The league's round has no number: " + answer);
}
Task<std::string> Rpc::RpcResetChampionsLeagueDataAsync(GameServerClient& client, Session session) {
  return client.RpcAsync(session, "rpc_reset_player_data_cl");
}

// --- for testers
using Extensions = NakamaClientExtensions;
Task<std::optional<ApiLeaderboardRecord>> Extensions::GetUserLeaderboardRecordAsync(GameServerClient& client,
                                                                                    Session session,
                                                                                    std::string userId) {
  // The one id asked for comes back in OwnerRecords, apart from the board's own rows, which aren't
  // used here.
  auto list = co_await client.ListLeaderboardRecordsAsync(session, "GLOBAL", GameServerClient::Ids(1, userId), 1);
  if (list.OwnerRecords.empty()) co_return std::nullopt;
  co_return list.OwnerRecords.front();
}
// Reads one text field, picked by a member pointer, so that score and subscore share the error
// handling. None can mean two things: the player has no record, or the call failed, which only the
// log tells.
static Task<std::optional<std::string>> MemberOfRecord(GameServerClient& client, GameServerSession session,
                                                       std::string userId, std::string ApiLeaderboardRecord::*member) {
  try {
    auto record = co_await Extensions::GetUserLeaderboardRecordAsync(client, session, userId);
    if (record) co_return (*record).*member;
  } catch (const std::exception& error) {
    Log::Warning("The player's record can't be read: {0}", error.what());
  }
  co_return std::nullopt;
}
Task<std::optional<std::string>> Extensions::GetUserScoreAsync(GameServerClient& client, Session session,
                                                               std::string userId) {
  return MemberOfRecord(client, session, userId, &ApiLeaderboardRecord::Score);
}
Task<std::optional<std::string>> Extensions::GetUserSubScoreAsync(GameServerClient& client, Session session,
                                                                  std::string userId) {
  return MemberOfRecord(client, session, userId, &ApiLeaderboardRecord::Subscore);
}
