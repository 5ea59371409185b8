// Finds teams, and reads all that can be shown of them.
#include "engine/Log.h"
#include "online/backend/UserRegionService.h"
#include "online/ranking/NakamaLeaderboardManager.h"
#include "online/teams/NakamaTeamManager.h"

using Teams = NakamaTeamManager::Teams;

// Gives one team for each group in the same order, which GetTeamAsync relies on when it takes [0].
// The role is known for the player's own team alone: with that in a list of ten, the other nine
// get None.
static Teams WithRoles(const std::vector<NakamaApiGroup>& groups) {
  Teams teams;
  for (auto& group : groups) {
    auto own = NakamaTeamManager::CurrentUserTeam();
    auto role = own && own->Id == group.Id ? own->CurrentUserRole : TeamUserRole::None;
    teams.push_back(std::make_shared<NakamaTeam>(group, role));
  }
  return teams;
}
// Throws rather than answering, so that it ends up in the catch of either search: text that isn't
// allowed gives a warning and nullopt, before a session is asked for.
static void NeedSearchable(const std::string& text) {
  if (!NakamaTeamManager::IsTeamNameValid(text)) throw std::runtime_error("Search string not allowed: " + text);
}

Task<std::optional<Teams>> NakamaTeamManager::SearchTeamsCaseInsensitiveAsync(std::string text) {
  try {
    NeedSearchable(text);
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    // With a wildcard on both sides the text may stand anywhere in the name: "cat" is sent as
    // "%cat%".
    co_return WithRoles(co_await Rpc::RpcSearchTeams(_client, session, "%" + text + "%"));
  } catch (const std::exception& error) {
    Log::Warning("Teams can't be searched: {0}", error.what());
  }
  // Reached after a failure. Callers can tell it from a search that found nothing, which gives an
  // empty list.
  co_return std::nullopt;
}

Task<std::optional<Teams>> NakamaTeamManager::SearchTeamsAsync(std::string text) {
  constexpr int most = 50;
  try {
    NeedSearchable(text);
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    // The wildcard is at the end alone, so "cat" finds names that begin with it. One page of 50 is
    // read, and further ones aren't asked for.
    co_return WithRoles(co_await _client.ListGroupsAsync(session, text + "%", most));
  } catch (const std::exception& error) {
    Log::Warning("Teams can't be searched: {0}", error.what());
  }
  co_return std::nullopt;
}

Task<std::optional<Teams>> NakamaTeamManager::GetRecommendedTeamsAsync() {
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    co_return WithRoles(co_await Rpc::RpcFilterTeamsAsync(_client, session, HighestMinLevelForPlayer(),
                                                          _userRegionService.UserRegionCode()));
  } catch (const std::exception& error) {
    Log::Warning("There are no recommended teams: {0}", error.what());
  }
  co_return std::nullopt;
}

Task<NakamaTeamManager::Team> NakamaTeamManager::GetTeamAsync(std::string teamId) {
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto group = co_await Rpc::RpcSearchTeamByIdAsync(_client, session, teamId);
    // The list has exactly one group here, so [0] exists. An id that isn't found falls through to
    // the same empty Team as a failed call, and callers have to check for it.
    if (group) co_return WithRoles({*group})[0];
  } catch (const std::exception& error) {
    Log::Warning("The team can't be read: {0}", error.what());
  }
  co_return Team();
}

// --- with their members
Task<NakamaTeamManager::Details> NakamaTeamManager::GetTeamDetailsAsync(Team team) {
  return _leaderboardManager.FetchTeamMembersLeaderboardRecordsAsync(team);
}
Task<NakamaTeamManager::Details> NakamaTeamManager::GetTeamDetailsAsync(std::string teamId) {
  auto team = co_await GetTeamAsync(teamId);
  if (!team) co_return std::nullopt;
  co_return co_await GetTeamDetailsAsync(team);
}
Task<NakamaTeamManager::Details> NakamaTeamManager::GetTeamDetailsAsync() {
  // Reads the player's team anew before its members, so the check below goes by what that read has
  // left in _currentUserTeam.
  co_await ReadCurrentUserTeam();
  if (!_currentUserTeam) co_return std::nullopt;
  co_return co_await GetTeamDetailsAsync(_currentUserTeam);
}
