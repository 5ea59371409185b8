/*
 * Operations a tester starts by hand to drive the team tournament and read the outcome in the log.
 * Most reach the manager through Tournament(), which throws while there is none;
 * GetUnclaimedReward asks the server directly with a session. Each returns a Trial, so an
 * exception ends that operation alone.
 */
#include "devtools/server/NakamaTester.h"
#include "online/tournament/NakamaClientTeamTournamentRpcExtensions.h"
#include "online/tournament/NakamaTeamTournamentManager.h"
#include "online/tournament/TeamTournamentRewardProvider.h"
#include "online/tournament/TournamentStarAddedListener.h"

NakamaTeamTournamentManager& NakamaTester::Tournament() {
  if (!Root().TeamTournamentManager) throw std::runtime_error("The team tournament is off: UseMockData makes it.");
  return *Root().TeamTournamentManager;
}
Trial NakamaTester::UseMockData(bool isMock) {
  Root();
  // Doesn't go through Tournament(), so it works while there is no manager yet.
  NakamaTeamTournamentManager::MakeOnce().UseMockData = isMock;
  Log::Info("Has the team tournament invented standings? {0}", isMock);
  // Nothing is awaited here: this makes the function a coroutine, whose exceptions go to Trial's
  // handler.
  co_return;
}

Trial NakamaTester::SendTournamentScore(int stars) {
  // Called for its exception alone: without a manager, this must fail before the star count is
  // stored.
  Tournament();
  TournamentStarAddedListener::StoreStarCountInCache(stars);  // refuses what no level brings
  co_await Tournament().SendScoreAndRefreshRecordsAsync();
  auto& rank = Tournament().TeamRank();
  Log::Info("The team's place in the tournament: {0}", rank.empty() ? "none" : rank);
}
Trial NakamaTester::GetTournamentData() {
  co_await Tournament().RefreshTournamentAsync();
  auto& data = Tournament().TournamentData;
  Log::Info("Team tournament data:\n{0}", data ? data->ToText() : "");
}
Trial NakamaTester::GetTournamentRecords() {
  co_await Tournament().RefreshRecordsAsync();
  auto& records = Tournament().TournamentRecords();
  Log::Info("Team tournament records:\n{0}", records ? records->ToText() : "");
}

static void LogRecords(const LeaderboardRecords& records, const char* between) {
  std::string list;
  // Rank 2, name Ann, score 40 and " <REWARD> " between give "2. Ann <REWARD> 40".
  for (auto& one : records) list += Format("{0}. {1}{2}{3}\n", one.Rank, one.Username, between, one.Score);
  Log::Info("{0}", list);
}
Trial NakamaTester::LogFakeData() {
  // The records below come from a static call, yet this still refuses while there is no manager.
  Tournament();
  auto records = NakamaTeamTournamentManager::Fake::TournamentRecords();
  if (!records) throw std::runtime_error("There are no standings.");
  LogRecords(records->Tournament, " <REWARD> ");
  LogRecords(records->MyTeam, " ");
  co_return;
}

// --- what the last one has brought
Trial NakamaTester::GetUnclaimedReward() {
  auto session = co_await Session();
  auto reward =
      co_await NakamaClientTeamTournamentRpcExtensions::RpcGetUnclaimedTeamTournamentReward(Client(), session);
  if (reward) Log::Info("Unclaimed reward: {0}", reward->ToText());
  else Log::Info("No unclaimed reward found.");
}
Trial NakamaTester::GetRewards() {
  auto reward = TeamTournamentRewardProvider::GetRewardForRank(co_await Tournament().GetPlayerRewardDataAsync());
  Log::Info("Player is eligible for {0}.", reward.ToText());
}
Trial NakamaTester::SetRewardClaimed() {
  Log::Info("Is claim successful {0}", co_await Tournament().ClaimRewardAsync());
}
