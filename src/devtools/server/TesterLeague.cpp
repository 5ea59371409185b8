/*
 * Passes each operation to the champions league manager and logs what comes back, so no session is
 * handled here. If the manager returns no record for a sent score, the trial fails; a missing
 * reward rank is only logged as a blank.
 */
#include "devtools/server/NakamaTester.h"
#include "online/league/NakamaChampionsLeagueManager.h"

// Each entry opens with its own line break, so an empty list leaves just the caller's heading,
// such as "Scores:".
static std::string Listed(const LeaderboardRecords& records) {
  std::string list;
  for (auto& one : records) list += Format("\n{0}. {1} *{2}", one.Rank, one.Username, one.Score);
  return list;
}

Trial NakamaTester::SendScore(int score) {
  auto record = co_await Root().ChampionsLeagueManager->SendScoreAsync(score);
  if (!record) throw std::runtime_error("Failed to send champions league score (test).");
  Log::Info("{0}. {1} ({2}) *{3}", record->Rank, record->Username, record->TeamName, record->Score);
}
Trial NakamaTester::GetScores() {
  Log::Info("Scores:{0}", Listed(co_await Root().ChampionsLeagueManager->GetRecordsAsync()));
}
Trial NakamaTester::GetChampionsLeagueRank() {
  Log::Info("Rank: {0}", co_await Root().ChampionsLeagueManager->GetCurrentPlayerRankAsync());
}

// --- the last round
Trial NakamaTester::GetChampionsLeagueRewardRecords() {
  Log::Info("Records:{0}", Listed(co_await Root().ChampionsLeagueManager->GetRewardRecordsAsync()));
}
Trial NakamaTester::GetChampionsLeagueRewardRank() {
  auto result = co_await Root().ChampionsLeagueManager->GetCurrentPlayerRewardRankAsync();
  Log::Info("Champion: {0}", result ? result->ToString() : "");
}
Trial NakamaTester::DeleteChampionsLeagueReward() {
  Log::Info("Deleted champions league reward successfully? {0}",
            co_await Root().ChampionsLeagueManager->DeleteStoredRewardAsync());
}

Trial NakamaTester::ResetChampionsLeagueData() {
  co_await Root().ChampionsLeagueManager->ResetChampionsLeagueDataAsync();  // writes the server's answer itself
}
Trial NakamaTester::PrintNextExpiry() {
  // Both times are logged without a request: the first is what the manager holds at this moment,
  // the second comes from NextExpiry(), so a difference between them shows side by side.
  Log::Info("Next expiry (remote): {0}", Root().ChampionsLeagueManager->ChampionsLeagueEndTime.ToText());
  Log::Info("Next expiry (local): {0}", NakamaChampionsLeagueManager::NextExpiry().ToText());
  co_return;
}
