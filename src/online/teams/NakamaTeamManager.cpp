#include "online/teams/NakamaTeamManager.h"

#include "engine/Log.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"

DESCRIBE(NakamaTeamManager, RefreshCurrentUserTeamAsync, CurrentUserRole, IsFeatureEnabled)

bool NakamaTeamManager::IsFeatureEnabled() {
  return StaticPlayerPref::LastOpenedLevel() >= StaticGameVariables::TeamOpeningLevel();
}

void NakamaTeamManager::SetCurrentUserTeam(std::shared_ptr<NakamaTeam> team) {
  auto old = std::exchange(_currentUserTeam, std::move(team));
  auto& now = _currentUserTeam;
  bool isSameTeam = old ? now && now->Id == old->Id : !now;
  if (!isSameTeam || (now && now->CurrentUserRole != old->CurrentUserRole)) TeamChanged.Raise();
  else if (now && now->MemberCount != old->MemberCount) TeamInfoChanged.Raise();
}

Task<> NakamaTeamManager::RefreshCurrentUserTeamAsync() {
  const int refresh = ++refreshes;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto groups = co_await _client.ListUserGroupsAsync(session, session.UserId, std::nullopt, 1);
    if (refresh != refreshes) co_return;  // a later answer tells more
    if (groups.empty()) {
      SetCurrentUserTeam({});
      co_return;
    }
    auto role = TeamUserRole(int(groups[0].State));
    if (IsTeamMember(role) || IsTeamCandidate(role))
      SetCurrentUserTeam(std::make_shared<NakamaTeam>(groups[0].Group, role));
  } catch (const std::exception& error) {
    Log::Warning("The team can't be read: {0}", error.what());
  }
}

void NakamaTeamManager::OnReceivedChannelMessage(const ApiChannelMessage& message) {
  if (IsTeamMember(CurrentUserRole()) && IsGroupMessage(NakamaMessageCode(message.Code)))
    RefreshCurrentUserTeamAsync().Forget();
}
void NakamaTeamManager::OnReceivedNotification(const ApiNotification& notification) {
  constexpr int acceptedIntoTeam = -4;
  if (notification.Code == acceptedIntoTeam) RefreshCurrentUserTeamAsync().Forget();
}
