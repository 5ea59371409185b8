// What leaders do with members, and with those who want to become some.
#include "engine/Log.h"
#include "foundation/text/QelUtil.h"
#include "online/teams/NakamaTeamManager.h"

// --- who asks to join
void NakamaTeamManager::SetJoinRequests(std::vector<TeamCandidate> requests) {
  // From empty to empty nothing changes, so players who don't lead a team cause no event at each
  // refresh.
  if (requests.empty() && _joinRequests.empty()) return;
  _joinRequests = std::move(requests);
  JoinRequestsChanged.Raise();
}

Task<> NakamaTeamManager::RefreshJoinRequestsAsync() {
  constexpr int most = 100;
  try {
    // The count starts at 0 and grows, so -1 lets the first pass run. If it goes from 5 to 6 while
    // the list is under way, that list is dropped and read again.
    for (int heard = -1; heard != joinRequestNews;) {  // an answer may be older than what was heard meanwhile
      heard = joinRequestNews;
      // Held for the whole pass, since _currentUserTeam may be replaced during the waits.
      auto team = _currentUserTeam;
      std::vector<TeamCandidate> requests;
      // Who doesn't lead the team gets an empty list, which also clears what was there from
      // before. A role that can update implies that there is a team.
      if (CanUpdateTeam(CurrentUserRole())) {
        auto session = co_await _sessionProvider.PrepareSessionAsync();
        auto users = co_await _client.ListGroupUsersAsync(session, team->Id, GroupState::JoinRequest, most);
        for (auto& [user, state] : users) {
          auto& name = DisplayNameCache[user.Id] = QelUtil::ValidDisplayName(user.DisplayName);
          requests.emplace_back(user.Id, name, team->Id);
        }
      }
      if (heard == joinRequestNews) SetJoinRequests(std::move(requests));
    }
  } catch (const std::exception& error) {
    // The list stays as it was.
    Log::Warning("Requests to join can't be read: {0}", error.what());
  }
}

bool NakamaTeamManager::IsAnswering(const std::string& candidateId) const {
  return std::ranges::find(answering, candidateId) != answering.end();
}

Task<bool> NakamaTeamManager::Answer(std::string candidateId, Act answer) {
  // A second answer to the same candidate fails at once while the first is under way; answers to
  // others may run beside it.
  if (IsAnswering(candidateId)) co_return false;
  answering.push_back(candidateId);
  auto result = co_await Do(answer, candidateId);
  // Do catches its errors and reports them as Failed, so this is reached after a failure, too.
  std::erase(answering, candidateId);
  // A list that was asked for before the answer may still hold him, so it must not count.
  ++joinRequestNews;
  // Gone and OutOfReach also take him off the list: he doesn't ask any more.
  if (result != TeamMemberResult::Failed) {
    // Works on a copy, because SetJoinRequests compares with the old list: if the last one were
    // erased in place, it would find both empty and raise nothing.
    auto others = _joinRequests;
    std::erase_if(others, [&](auto& candidate) { return candidate.Id == candidateId; });
    SetJoinRequests(std::move(others));
  }
  co_await ReadCurrentUserTeam();  // and with it, who still asks
  co_return result == TeamMemberResult::Done;
}
Task<bool> NakamaTeamManager::AcceptJoinRequestAsync(std::string candidateId) {
  return Answer(candidateId, Act::Accept);
}
Task<bool> NakamaTeamManager::RejectJoinRequestAsync(std::string candidateId) {
  return Answer(candidateId, Act::Reject);
}

Task<bool> NakamaTeamManager::RejectAllJoinRequestsAsync() {
  // Asks anew, so that those who have come since the last refresh are rejected as well.
  co_await RefreshJoinRequestsAsync();
  if (_joinRequests.empty()) co_return true;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    GameServerClient::Ids ids;
    for (auto& candidate : _joinRequests) ids.push_back(candidate.Id);
    co_await _client.KickGroupUsersAsync(session, _joinRequests[0].TeamId, ids);
    // What was read before the kick doesn't count any more.
    ++joinRequestNews;
    co_await RefreshJoinRequestsAsync();
  } catch (const std::exception& error) {
    Log::Warning("{0} failed to reject join requests: {1}", _sessionProvider.CurrentUserId(), error.what());
  }
  // Judged by the list as read afterwards: who has asked in the meantime makes this false.
  co_return _joinRequests.empty();
}

// --- members
Task<TeamMemberResult> NakamaTeamManager::Change(std::string memberId, Act act) {
  auto turn = co_await changing.Take();
  // Kept to compare: if an admin is demoted while he tries to kick somebody, the act fails, the
  // reading shows him as Member, and the answer becomes OutOfReach.
  auto role = CurrentUserRole();
  auto result = co_await Do(act, memberId);
  // Reads even after a failure, as the ranks may be why it failed.
  co_await HearOfMembers();
  if (result == TeamMemberResult::Failed && role != CurrentUserRole()) co_return TeamMemberResult::OutOfReach;
  co_return result;
}
Task<TeamMemberResult> NakamaTeamManager::PromoteMemberAsync(std::string id) { return Change(id, Act::Promote); }
Task<TeamMemberResult> NakamaTeamManager::DemoteMemberAsync(std::string id) { return Change(id, Act::Demote); }
Task<TeamMemberResult> NakamaTeamManager::BanMemberAsync(std::string id) { return Change(id, Act::Ban); }
Task<TeamMemberResult> NakamaTeamManager::KickMemberAsync(std::string id) { return Change(id, Act::Kick); }

// --- what is done to either
bool NakamaTeamManager::Concerns(Act act, TeamUserRole role) {
  // Answers are for candidates, the other acts for members. Whoever doesn't fit is Gone, unless
  // the act counts as done already.
  bool isAnswer = act == Act::Accept || act == Act::Reject;
  return isAnswer ? IsTeamCandidate(role) : IsTeamMember(role);
}
bool NakamaTeamManager::IsDone(Act act, TeamUserRole role) {
  switch (act) {
    case Act::Accept:
      return IsTeamMember(role);
    case Act::Promote:
      return CanUpdateTeam(role);
    case Act::Demote:
      return role == TeamUserRole::Member;
    default:
      // For Reject, Ban and Kick: done when he is neither in the team nor asking to be.
      return !IsTeamMember(role) && !IsTeamCandidate(role);
  }
}
Task<> NakamaTeamManager::Send(Act act, Session session, std::string teamId, std::string userId) {
  GameServerClient::Ids ids(1, userId);
  switch (act) {
    case Act::Accept:
      return _client.AddGroupUsersAsync(session, teamId, ids);
    case Act::Promote:
      return _client.PromoteGroupUsersAsync(session, teamId, ids);
    case Act::Demote:
      return _client.DemoteGroupUsersAsync(session, teamId, ids);
    case Act::Ban:
      return _client.BanGroupUsersAsync(session, teamId, ids);
    default:
      // Reject and Kick are the same call: it also removes who has just asked to join.
      return _client.KickGroupUsersAsync(session, teamId, ids);
  }
}

Task<TeamUserRole> NakamaTeamManager::RoleOf(Session session, std::string userId, std::string teamId) {
  auto groups = co_await _client.ListUserGroupsAsync(session, userId, std::nullopt, 100);
  for (auto& one : groups)
    if (one.Group.Id == teamId) co_return TeamUserRole(int(one.State));
  // Who has left or was removed doesn't have the team in his list any more.
  co_return TeamUserRole::None;
}

// Somebody else may have done it before, and the server says yes even where it changes nothing.
Task<TeamMemberResult> NakamaTeamManager::Do(Act act, std::string userId) {
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    // One team for the whole act, even if the player's own changes during the waits.
    auto team = _currentUserTeam;
    if (!team) throw std::runtime_error("Player isn't in a team.");
    auto role = co_await RoleOf(session, userId, team->Id);
    // An admin (1) can't touch another admin (1), as 1 < 1 is false, while the founder (0) can.
    // Candidates aren't members and pass. If it is done already, ranks don't matter.
    if (!IsDone(act, role) && IsTeamMember(role) && !IsAbove(CurrentUserRole(), role))
      co_return TeamMemberResult::OutOfReach;
    // If two leaders accept the same candidate, the second finds him a Member, sends nothing and
    // still gets Done.
    if (!IsDone(act, role) && Concerns(act, role)) {
      co_await Send(act, session, team->Id, userId);
      // Only the role read afterwards shows whether the call had an effect. If he still is what he
      // was, the act ends as Failed.
      role = co_await RoleOf(session, userId, team->Id);
      bool isAboutRoles = act == Act::Promote || act == Act::Demote;
      // Promoting and demoting leave the same people in the team, so its score needs no update.
      if (!isAboutRoles) UpdateScore(session, team->Id).Forget();
    }
    if (IsDone(act, role)) co_return TeamMemberResult::Done;
    if (!Concerns(act, role)) co_return TeamMemberResult::Gone;
  } catch (const std::exception& error) {
    Log::Warning("{0} failed to change what {1} is: {2}", _sessionProvider.CurrentUserId(), userId, error.what());
  }
  co_return TeamMemberResult::Failed;
}

// --- names
Task<> NakamaTeamManager::LearnMemberNames(Team team) {
  constexpr int most = 100;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto users = co_await _client.ListGroupUsersAsync(session, team->Id, std::nullopt, most);
    // Candidates' names get into the same cache in RefreshJoinRequestsAsync.
    for (auto& one : users) DisplayNameCache[one.User.Id] = QelUtil::ValidDisplayName(one.User.DisplayName);
  } catch (const std::exception& error) {
    Log::Warning("The team's members can't be read: {0}", error.what());
  }
}
Task<std::string> NakamaTeamManager::GetDisplayNameAsync(std::string userId) {
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto users = co_await _client.GetUsersAsync(session, GameServerClient::Ids(1, userId));
    // Asks the server even if the name is cached, and so brings the cache up to date.
    if (!users.empty()) co_return DisplayNameCache[userId] = QelUtil::ValidDisplayName(users[0].DisplayName);
  } catch (const std::exception& error) {
    Log::Warning("A player's name can't be read: {0}", error.what());
  }
  co_return "";
}
