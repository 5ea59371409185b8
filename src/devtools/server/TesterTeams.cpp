/*
 * Tries out teams: the player's own, those of others, and requests to join. Some trials go through
 * the team manager, others straight to the client. The manager holds the team that
 * CurrentUserTeam() returns, so the trials that delete or leave a group through the client refresh
 * it afterwards; otherwise the next one could still see the old team.
 */
#include "devtools/server/NakamaTester.h"
#include "online/teams/NakamaTeamManager.h"

// --- the player's own
Trial NakamaTester::LogTeam() {
  // Refreshes only when the manager holds no team; one that it holds is logged as it is.
  if (!NakamaTeamManager::CurrentUserTeam()) co_await Root().TeamManager->RefreshCurrentUserTeamAsync();
  auto team = NakamaTeamManager::CurrentUserTeam();
  Log::Info("{0}", team ? team->ToLogString() : "User is not in a team.");
}
Trial NakamaTester::CreateTeam(std::string name, int minLevel) {
  constexpr int emblem = 1;
  auto result = co_await Root().TeamManager->CreateTeamAsync(name, "", emblem, true, minLevel);
  if (result != TeamCreateResult::Created) throw std::runtime_error(Format("No team is created: {0}", result));
  // Team() reads the manager, so this shows what it holds after the creation and not just what was
  // asked for.
  Log::Info("{0}", Team().ToLogString());
}
Trial NakamaTester::UpdateTeam(int minLevel) {
  NakamaTeamManager::TeamChange change;
  change.MinLevel = minLevel;
  auto result = co_await Root().TeamManager->UpdateTeamAsync(change);
  Log::Info("Is the team updated? {0}", result == TeamUpdateResult::Updated);
}
Trial NakamaTester::GetTeams() {
  auto session = co_await Session();
  // Two views of the same thing: first the server's list, limited to one group, then the manager's
  // team after a refresh.
  auto groups = co_await Client().ListUserGroupsAsync(session, session.UserId, std::nullopt, 1);
  for (auto& [group, state] : groups) Log::Info("{0}; {1}", group.Name, TeamUserRole(int(state)));
  co_await Root().TeamManager->RefreshCurrentUserTeamAsync();
  auto team = NakamaTeamManager::CurrentUserTeam();
  Log::Info("is user in a team? {0}", team != nullptr);
  if (team) Log::Info("{0}", team->ToLogString());
}
Trial NakamaTester::UpdateTeamScoreAsync(std::string teamId) {
  // Without a team this throws before a session is asked for.
  if (teamId.empty()) teamId = Team().Id;
  auto session = co_await Session();
  co_await NakamaClientRpcExtensions::RpcUpdateTeamScoreAsync(Client(), session, teamId);
  Log::Info("The score of {0} is updated.", teamId);
}
Trial NakamaTester::TeamMetadataAsJson() {
  TumbixLeaderboardRecordMetadata metadata(Team());
  Log::Info("if null;null");
  Log::Info("if not null;{0}", ToJson(metadata));
  co_return;
}
Trial NakamaTester::LogDisplayNameCache() {
  auto details = co_await Root().TeamManager->GetTeamDetailsAsync(Root().TeamManager->CurrentUserTeam());
  if (!details) throw std::runtime_error("User is not in a team.");
  for (auto& member : details->MemberRecords) {
    // Names are asked for one after another, each awaited before the next.
    auto name = co_await Root().TeamManager->GetDisplayNameAsync(member.OwnerId);
    Log::Info("{0} {1}", member.OwnerId, name);
  }
}

// --- others
Trial NakamaTester::DeleteTeam(std::string groupId) {
  auto session = co_await Session();
  co_await Client().DeleteGroupAsync(session, groupId);
  co_await Root().TeamManager->RefreshCurrentUserTeamAsync();  // it may have been the player's own
  Log::Info("{0} is deleted.", groupId);
}
Trial NakamaTester::SearchTeam(std::string text) {
  auto found = co_await Root().TeamManager->SearchTeamsAsync(text);
  // No result is a failure, but an empty one isn't: that logs "Found teams (0):".
  if (!found) throw std::runtime_error("Teams can't be searched now.");
  auto list = Format("Found teams ({0}):\n", found->size());
  for (auto& team : *found) list += Format(" {0} : {1} ({2}/50)\n", team->Id, team->Name, team->MemberCount);
  Log::Info("{0}", list);
}
Trial NakamaTester::GetTeamDetails(std::string name) {
  NakamaTeamManager::Details details;
  if (name.empty()) {
    details = co_await Root().TeamManager->GetTeamDetailsAsync();
  } else {
    auto session = co_await Session();
    // One result is asked for and taken by its id; if there is none, details stays empty and meets
    // the same error as a player without a team.
    auto groups = co_await Client().ListGroupsAsync(session, name, 1);
    if (!groups.empty()) details = co_await Root().TeamManager->GetTeamDetailsAsync(groups[0].Id);
  }
  if (!details) throw std::runtime_error("There is no such team.");
  Log::Info("{0}", details->Team->ToLogString());
  for (auto& one : details->MemberRecords)
    Log::Info("{0} {1} {2} {3}", one.OwnerId, one.Username, one.Score, one.Subscore);
  Log::Info("---");
}

// --- requests to join
Trial NakamaTester::GetJoinRequests(std::string groupId) {
  constexpr int most = 50;
  auto session = co_await Session();
  // The filter leaves only those who wait to be let in; beyond 50 they aren't shown.
  auto users = co_await Client().ListGroupUsersAsync(session, groupId, GroupState::JoinRequest, most);
  for (auto& [user, state] : users) Log::Info("{0} ({1}) has sent a join request.", user.Id, user.Username);
  if (users.empty()) Log::Info("Nobody has sent a join request.");
}
Trial NakamaTester::AcceptJoinRequest(std::string userId) {
  Log::Info("Is {0} accepted? {1}", userId, co_await Root().TeamManager->AcceptJoinRequestAsync(userId));
}
Trial NakamaTester::RejectJoinRequest(std::string userId) {
  Log::Info("Is {0} rejected? {1}", userId, co_await Root().TeamManager->RejectJoinRequestAsync(userId));
}
Trial NakamaTester::CancelJoinRequest() {
  auto session = co_await Session();
  // The role decides below, so it has to be fresh: a request may have been accepted since the last
  // refresh, and the player would then leave a team that he has joined.
  co_await Root().TeamManager->RefreshCurrentUserTeamAsync();
  auto team = NakamaTeamManager::CurrentUserTeam();
  if (!team) {
    Log::Info("No join request found.");
  } else if (!IsTeamCandidate(team->CurrentUserRole)) {
    Log::Info("Current role is not JoinRequest, {0}", team->CurrentUserRole);
  } else {
    // Someone who has asked to join is listed among the group's users, so the request is withdrawn
    // by leaving the group.
    co_await Client().LeaveGroupAsync(session, team->Id);
    Log::Info("The join request is withdrawn.");
    co_await Root().TeamManager->RefreshCurrentUserTeamAsync();
  }
}
