// What leaders do with members, and with those who want to become some.
#include "engine/Log.h"
#include "online/teams/NakamaTeamManager.h"

// --- who asks to join
void NakamaTeamManager::SetJoinRequests(std::vector<TeamCandidate> requests) {
  if (requests.empty() && _joinRequests.empty()) return;
  _joinRequests = std::move(requests);
  JoinRequestsChanged.Raise();
}

Task<> NakamaTeamManager::RefreshJoinRequestsAsync() {
  constexpr int most = 100;
  try {
    for (int heard = -1; heard != joinRequestNews;) {  // an answer may be older than what was heard meanwhile
      heard = joinRequestNews;
      auto team = _currentUserTeam;
      std::vector<TeamCandidate> requests;
      if (CanUpdateTeam(CurrentUserRole())) {
        auto session = co_await _sessionProvider.PrepareSessionAsync();
        auto users = co_await _client.ListGroupUsersAsync(session, team->Id, GroupState::JoinRequest, most);
        for (auto& [user, state] : users) {
          DisplayNameCache[user.Id] = user.DisplayName;
          requests.emplace_back(user.Id, user.DisplayName, team->Id);
        }
      }
      if (heard == joinRequestNews) SetJoinRequests(std::move(requests));
    }
  } catch (const std::exception& error) {
    Log::Warning("Requests to join can't be read: {0}", error.what());
  }
}

bool NakamaTeamManager::IsAnswering(const std::string& candidateId) const {
  return std::ranges::find(answering, candidateId) != answering.end();
}

// Somebody else may have answered before, and the server says yes even where it changes nothing.
Task<TeamUserRole> NakamaTeamManager::RoleOf(Session session, std::string userId, std::string teamId) {
  auto groups = co_await _client.ListUserGroupsAsync(session, userId, std::nullopt, 100);
  for (auto& one : groups)
    if (one.Group.Id == teamId) co_return TeamUserRole(int(one.State));
  co_return TeamUserRole::None;
}

Task<bool> NakamaTeamManager::Answer(std::string candidateId, bool isWelcome) {
  if (IsAnswering(candidateId)) co_return false;
  answering.push_back(candidateId);
  bool isDone = false;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto team = _currentUserTeam;
    if (!team) throw std::runtime_error("Player isn't in a team.");
    auto role = co_await RoleOf(session, candidateId, team->Id);
    if (IsTeamCandidate(role)) {
      GameServerClient::Ids ids(1, candidateId);
      if (isWelcome) co_await _client.AddGroupUsersAsync(session, team->Id, ids);
      else co_await _client.KickGroupUsersAsync(session, team->Id, ids);
      role = co_await RoleOf(session, candidateId, team->Id);
      UpdateScore(session, team->Id).Forget();
    }
    isDone = !IsTeamCandidate(role) && IsTeamMember(role) == isWelcome;
  } catch (const std::exception& error) {
    Log::Warning("{0} failed to answer {1}: {2}", _sessionProvider.CurrentUserId(), candidateId, error.what());
  }
  std::erase(answering, candidateId);
  ++joinRequestNews;
  co_await ReadCurrentUserTeam();  // and with it, who still asks
  co_return isDone;
}
Task<bool> NakamaTeamManager::AcceptJoinRequestAsync(std::string candidateId) { return Answer(candidateId, true); }
Task<bool> NakamaTeamManager::RejectJoinRequestAsync(std::string candidateId) { return Answer(candidateId, false); }

Task<bool> NakamaTeamManager::RejectAllJoinRequestsAsync() {
  co_await RefreshJoinRequestsAsync();
  if (_joinRequests.empty()) co_return true;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    GameServerClient::Ids ids;
    for (auto& candidate : _joinRequests) ids.push_back(candidate.Id);
    co_await _client.KickGroupUsersAsync(session, _joinRequests[0].TeamId, ids);
    ++joinRequestNews;
    co_await RefreshJoinRequestsAsync();
  } catch (const std::exception& error) {
    Log::Warning("{0} failed to reject join requests: {1}", _sessionProvider.CurrentUserId(), error.what());
  }
  co_return _joinRequests.empty();
}

// --- members
bool NakamaTeamManager::IsDone(Act act, TeamUserRole role) {
  switch (act) {
    case Act::Promote:
      return CanUpdateTeam(role);
    case Act::Demote:
      return role == TeamUserRole::Member;
    default:
      return !IsTeamMember(role);
  }
}
Task<> NakamaTeamManager::Do(Act act, Session session, std::string teamId, std::string memberId) {
  GameServerClient::Ids ids(1, memberId);
  switch (act) {
    case Act::Promote:
      return _client.PromoteGroupUsersAsync(session, teamId, ids);
    case Act::Demote:
      return _client.DemoteGroupUsersAsync(session, teamId, ids);
    case Act::Ban:
      return _client.BanGroupUsersAsync(session, teamId, ids);
    default:
      return _client.KickGroupUsersAsync(session, teamId, ids);
  }
}

// One step after the other: each leads from the state before it to the next, and a second one too far.
Task<bool> NakamaTeamManager::Change(std::string memberId, Act act) {
  while (!changing.expired()) co_await NextFrame();
  auto turn = std::make_shared<int>();
  changing = turn;
  bool isDone = false;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto team = _currentUserTeam;
    if (!team) throw std::runtime_error("Player isn't in a team.");
    auto role = co_await RoleOf(session, memberId, team->Id);
    if (!IsDone(act, role) && IsTeamMember(role)) {
      co_await Do(act, session, team->Id, memberId);
      role = co_await RoleOf(session, memberId, team->Id);
    }
    isDone = IsDone(act, role);
    if (act == Act::Ban || act == Act::Kick) UpdateScore(session, team->Id).Forget();
  } catch (const std::exception& error) {
    Log::Warning("{0} failed to change what {1} is: {2}", _sessionProvider.CurrentUserId(), memberId, error.what());
  }
  co_await HearOfMembers(true);
  co_return isDone;
}
Task<bool> NakamaTeamManager::PromoteMemberAsync(std::string memberId) { return Change(memberId, Act::Promote); }
Task<bool> NakamaTeamManager::DemoteMemberAsync(std::string memberId) { return Change(memberId, Act::Demote); }
Task<bool> NakamaTeamManager::BanMemberAsync(std::string memberId) { return Change(memberId, Act::Ban); }
Task<bool> NakamaTeamManager::KickMemberAsync(std::string memberId) { return Change(memberId, Act::Kick); }

// --- names
Task<> NakamaTeamManager::LearnMemberNames(Team team) {
  constexpr int most = 100;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto users = co_await _client.ListGroupUsersAsync(session, team->Id, std::nullopt, most);
    for (auto& one : users) DisplayNameCache[one.User.Id] = one.User.DisplayName;
  } catch (const std::exception& error) {
    Log::Warning("The team's members can't be read: {0}", error.what());
  }
}
Task<std::string> NakamaTeamManager::GetDisplayNameAsync(std::string userId) {
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto users = co_await _client.GetUsersAsync(session, GameServerClient::Ids(1, userId));
    if (!users.empty()) co_return DisplayNameCache[userId] = users[0].DisplayName;
  } catch (const std::exception& error) {
    Log::Warning("A player's name can't be read: {0}", error.what());
  }
  co_return "";
}
