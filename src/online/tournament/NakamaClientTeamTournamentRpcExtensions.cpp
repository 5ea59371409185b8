/*
 * Sends the tournament requests to the game server and turns the answers into records. A public
 * method passes its call to Ask, which awaits it and gives back the text, and then has Read run
 * the fitting parser on that text. Both helpers log an exception and go on with an empty result,
 * so to the caller a failed call, an empty answer and an unreadable one look alike.
 */
#include "online/tournament/NakamaClientTeamTournamentRpcExtensions.h"

#include "engine/Log.h"

using Rpc = NakamaClientTeamTournamentRpcExtensions;

// The answer, or none if there is nothing to tell.
static Task<std::optional<std::string>> Ask(Task<std::string> asked) {
  try {
    auto answer = co_await asked;
    // An empty text and a JSON null both end as nullopt below, without a warning.
    if (!answer.empty() && answer != "null") co_return answer;
  } catch (const std::exception& error) {
    Log::Warning("Caught: {0}", error.what());
  }
  co_return std::nullopt;
}
template <class F> static auto Read(const std::optional<std::string>& answer, F read) {
  // The parser's return type decides the type of the result. The expression in decltype is never
  // run, so an empty answer does no harm here.
  std::optional<decltype(read(*answer))> record;
  try {
    if (answer) record = read(*answer);
  } catch (const std::exception& error) {
    Log::Warning("Caught: {0}", error.what());
  }
  return record;
}

Task<std::optional<TumbixLeaderboardRecord>> Rpc::RpcSendScoreTeamTournamentAsync(
    GameServerClient& client, Session session, int score, int subScore,
    std::optional<TumbixLeaderboardRecordMetadata> metadata) {
  auto payload = Format(R"({"score":{0},"subScore":{1},"metadata":{2}})", score, subScore,
                        metadata ? ToJson(*metadata) : std::string("null"));
  auto answer = co_await Ask(client.RpcAsync(session, "rpc_send_score_team_tournament", payload));
  // The answer is a single object but the parser takes a list, hence the brackets. If the list
  // comes out empty, at(0) throws and Read makes that an empty result.
  co_return Read(answer, [](auto& text) { return TumbixLeaderboardRecord::ListFromJson("[" + text + "]").at(0); });
}
Task<std::optional<TeamTournamentPerTeamData>> Rpc::RpcGetTeamTournamentBucketDataAsync(GameServerClient& client,
                                                                                        Session session) {
  co_return Read(co_await Ask(client.RpcAsync(session, "rpc_get_team_tournament_data")),
                 &TeamTournamentPerTeamData::FromText);
}
Task<std::shared_ptr<TeamTournamentRecords>> Rpc::RpcGetTeamTournamentRecordsAsync(GameServerClient& client,
                                                                                   Session session) {
  auto records =
      Read(co_await Ask(client.RpcAsync(session, "rpc_get_team_tournament_records")), &TeamTournamentRecords::FromText);
  // A null pointer stands for "no answer", which RefreshRecordsAsync tests for.
  co_return records ? std::make_shared<TeamTournamentRecords>(std::move(*records)) : nullptr;
}
Task<std::optional<TeamTournamentRewardData>> Rpc::RpcGetUnclaimedTeamTournamentReward(GameServerClient& client,
                                                                                       Session session) {
  co_return Read(co_await Ask(client.RpcAsync(session, "rpc_get_unclaimed_team_tournament_reward")),
                 &TeamTournamentRewardData::FromText);
}
