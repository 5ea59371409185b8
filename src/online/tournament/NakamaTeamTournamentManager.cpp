/*
 * Keeps the tournament's data, its standings and the team's rank for the rest of the game, and
 * sends the earned stars to the server. Each request prepares a session first and logs an
 * exception instead of passing it on. New standings and ranks go through SetTournamentRecords and
 * SetTeamRank, which raise the events that views listen to. A full round is
 * SendScoreAndRefreshRecordsAsync, whose order matters: the tournament's data if it has expired,
 * then the stars, then the standings.
 */
#include "online/tournament/NakamaTeamTournamentManager.h"

#include "engine/Log.h"
#include "foundation/time/DateTimeManager.h"
#include "online/backend/NakamaInitializer.h"
#include "online/teams/NakamaTeamManager.h"
#include "online/tournament/NakamaClientTeamTournamentRpcExtensions.h"
#include "online/tournament/TournamentStarAddedListener.h"

using Manager = NakamaTeamTournamentManager;
using Rpc = NakamaClientTeamTournamentRpcExtensions;

// The first four members are references, so the client, the sessions, the cache and the clock must
// outlive the manager.
Manager::NakamaTeamTournamentManager(GameServerClient& client, ISessionProvider& sessions, IEarnedStarCache& stars,
                                     const IDateTimeNowProvider& clock)
    : _client(client),
      _sessionProvider(sessions),
      _starCache(stars),
      _clock(clock),
      _reward(client, "team_tournament", "team_rank") {
  NakamaTeamManager::TeamChanged.Add(this, &Manager::OnTeamChanged);
}

Manager& Manager::MakeOnce() {
  auto& root = *NakamaInitializer::Instance;
  if (!root.IsInitialized) throw std::runtime_error("This run has no game server.");
  // A second call finds the manager in the root and returns the same one.
  if (!root.TeamTournamentManager)
    root.TeamTournamentManager = std::make_unique<Manager>(
        *root.Client, *root.SessionProvider, *TournamentStarAddedListener::StarCache, *DateTimeManager::Instance);
  return *root.TeamTournamentManager;
}

// --- standings
void Manager::SetTeamRank(std::string rank) {
  // exchange stores the new rank and returns the old one: going from "4" to "3" raises the event,
  // "3" again doesn't.
  if (std::exchange(_teamRank, rank) != rank) OnRankUpdated.Raise();
}
void Manager::SetTournamentRecords(std::shared_ptr<TeamTournamentRecords> records) {
  if (records == _records) return;
  // The number has to be set before the records are stored, as _records points to const. Version 4
  // is followed by 5, and after a null the count starts at 1 again. TeamTournamentListView tells
  // by it whether to refill.
  if (records) records->Version = _records ? _records->Version + 1 : 1;
  _records = std::move(records);
  OnRecordsUpdated.Raise();
}

// Who has left his team is in no tournament.
void Manager::OnTeamChanged() {
  // A change from one team to another ends here too and leaves the data as it is.
  if (NakamaTeamManager::CurrentUserTeam()) return;
  TournamentData.reset();
  SetTournamentRecords({});
  SetTeamRank("");
}

Task<> Manager::RefreshTournamentAsync() {
  if (!NakamaTeamManager::CurrentUserTeam()) co_return;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto data = co_await Rpc::RpcGetTeamTournamentBucketDataAsync(_client, session);
    // OnTeamChanged may have run during the two awaits. Storing the answer regardless would put a
    // player without a team back into a tournament.
    if (NakamaTeamManager::CurrentUserTeam()) TournamentData = std::move(data);  // else he has left it meanwhile
  } catch (const std::exception& error) {
    Log::Warning("Caught: {0}", error.what());
  }
}

Task<> Manager::RefreshRecordsAsync() {
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto records = co_await Rpc::RpcGetTeamTournamentRecordsAsync(_client, session);
    // Asked after the awaits, so that standings which arrive once the player has left his team are
    // dropped.
    auto team = NakamaTeamManager::CurrentUserTeam();
    if (!records || !team) co_return;
    SetTournamentRecords(records);
    auto own = std::ranges::find(records->Tournament, team->Id, &TumbixLeaderboardRecord::OwnerId);
    // If the own team isn't in the list, the rank known so far stays.
    if (own != records->Tournament.end()) SetTeamRank(own->Rank);
  } catch (const std::exception& error) {
    Log::Warning("Caught: {0}", error.what());
  }
}

// --- stars
Task<> Manager::SendScoreAndRefreshRecordsAsync() {
  if (!IsInTournament()) co_return;
  if (_clock.UtcNow() > TournamentExpiry()) co_await RefreshTournamentAsync();
  co_await SendScoreAsync();
  co_await RefreshRecordsAsync();
}

// One after the other: two at once would send the same stars.
Task<> Manager::SendScoreAsync() {
  // The new task takes the one before it and is stored before it is awaited. So with three calls
  // the third waits for the second and the second for the first.
  auto mine = SendAfter(sending);
  sending = mine;
  co_await mine;
}
Task<> Manager::SendAfter(std::optional<Task<>> before) {
  if (before) co_await *before;
  // Tested after the wait, because the tournament may have been reset meanwhile and
  // TournamentStartTime reads its data.
  if (!IsInTournament()) co_return;
  // Both are read with no await between them, so that latest covers just the entries that were
  // there for the sum. If latest is 7 and an eighth entry comes during the send, ClearUpTo(7)
  // leaves the eighth for the next one.
  int score = _starCache.GetStarsAfter(TournamentStartTime()), latest = _starCache.LatestNumber();
  if (score < 1) co_return;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto record = co_await Rpc::RpcSendScoreTeamTournamentAsync(_client, session, score, 0, std::nullopt);
    // Without a record the stars stay in the cache and are part of the next send.
    if (!record) co_return;
    SetTeamRank(record->Rank);
    _starCache.ClearUpTo(latest);
  } catch (const std::exception& error) {
    Log::Warning("Caught: {0}", error.what());
  }
}

// --- rewards
Task<TeamTournamentRewardData> Manager::GetPlayerRewardDataAsync() {
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto stored = co_await _reward.Read(session);
    if (stored.Text) co_return TeamTournamentRewardData::FromText(*stored.Text);
    Log::Info("Player has no team tournament reward");
  } catch (const std::exception& error) {
    Log::Warning("Caught: {0}", error.what());
  }
  // IsClaimed is true in a default reward, so a caller sees nothing to claim when there is none or
  // when reading failed.
  co_return TeamTournamentRewardData();
}
// The step that ClaimRewardAsync hands to _reward.Change. A missing or already claimed reward is
// given back as it was, otherwise the text comes back with IsClaimed set.
static ServerText AsClaimed(const ServerText& reward) {
  if (!reward) return reward;
  auto data = TeamTournamentRewardData::FromText(*reward);
  if (data.IsClaimed) return reward;
  data.IsClaimed = true;
  return data.ToText();
}
Task<bool> Manager::ClaimRewardAsync() {
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    // Awaited inside the try, so that an exception ends as false here and doesn't reach the
    // caller.
    co_return co_await _reward.Change(session, AsClaimed);
  } catch (const std::exception& error) {
    Log::Warning("Caught: {0}", error.what());
  }
  co_return false;
}
