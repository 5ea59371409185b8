// Finds teams, and reads all that can be shown of them.
#include "engine/Log.h"
#include "online/backend/UserRegionService.h"
#include "online/teams/NakamaTeamManager.h"

using Teams = NakamaTeamManager::Teams;

static Teams WithRoles(const std::vector<NakamaApiGroup>& groups) {
  Teams teams;
  for (auto& group : groups) {
    auto own = NakamaTeamManager::CurrentUserTeam();
    auto role = own && own->Id == group.Id ? own->CurrentUserRole : TeamUserRole::None;
    teams.push_back(std::make_shared<NakamaTeam>(group, role));
  }
  return teams;
}
static void NeedSearchable(const std::string& text) {
  if (!NakamaTeamManager::IsTeamNameValid(text)) throw std::runtime_error("Search string not allowed: " + text);
}

Task<Teams> NakamaTeamManager::SearchTeamsCaseInsensitiveAsync(std::string text) {
  try {
    NeedSearchable(text);
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    co_return WithRoles(co_await Rpc::RpcSearchTeams(_client, session, "%" + text + "%"));
  } catch (const std::exception& error) {
    Log::Warning("Teams can't be searched: {0}", error.what());
  }
  co_return Teams();
}

Task<Teams> NakamaTeamManager::SearchTeamsAsync(std::string text) {
  constexpr int most = 50;
  try {
    NeedSearchable(text);
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    co_return WithRoles(co_await _client.ListGroupsAsync(session, text + "%", most));
  } catch (const std::exception& error) {
    Log::Warning("Teams can't be searched: {0}", error.what());
  }
  co_return Teams();
}

Task<Teams> NakamaTeamManager::GetRecommendedTeamsAsync() {
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    co_return WithRoles(co_await Rpc::RpcFilterTeamsAsync(_client, session, HighestMinLevelForPlayer(),
                                                          _userRegionService.UserRegionCode()));
  } catch (const std::exception& error) {
    Log::Warning("There are no recommended teams: {0}", error.what());
  }
  co_return Teams();
}

Task<NakamaTeamManager::Team> NakamaTeamManager::GetTeamAsync(std::string teamId) {
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto group = co_await Rpc::RpcSearchTeamByIdAsync(_client, session, teamId);
    if (group) co_return WithRoles({*group})[0];
  } catch (const std::exception& error) {
    Log::Warning("The team can't be read: {0}", error.what());
  }
  co_return Team();
}

// --- members
Task<> NakamaTeamManager::ReadMembers(Team team) {
  constexpr int most = 100;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto users = co_await _client.ListGroupUsersAsync(session, team->Id, std::nullopt, most);
    team->MemberIds.clear();
    for (auto& one : users) {
      DisplayNameCache[one.User.Id] = one.User.DisplayName;
      if (IsTeamMember(TeamUserRole(int(one.State)))) team->MemberIds.push_back(one.User.Id);
    }
  } catch (const std::exception& error) {
    Log::Warning("The team's members can't be read: {0}", error.what());
  }
}
