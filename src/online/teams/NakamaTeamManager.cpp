#include "online/teams/NakamaTeamManager.h"

#include "engine/Log.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "map/ScrollMenu.h"
#include "online/backend/NakamaClientRpcExtensions.h"
#include "online/backend/NakamaInitializer.h"

DESCRIBE(NakamaTeamManager, RefreshCurrentUserTeamAsync, CurrentUserRole, IsFeatureEnabled)

bool NakamaTeamManager::IsFeatureEnabled() {
  return StaticPlayerPref::LastOpenedLevel() >= StaticGameVariables::TeamOpeningLevel();
}

int NakamaTeamManager::HighestMinLevelForPlayer() {
  return DetermineHighestMinLevelFor(StaticPlayerPref::LastOpenedLevel());
}

void NakamaTeamManager::SetCurrentUserTeam(std::shared_ptr<NakamaTeam> team) {
  auto old = std::exchange(_currentUserTeam, std::move(team));
  auto& now = _currentUserTeam;
  bool isSameTeam = old ? now && now->Id == old->Id : !now;
  if (!isSameTeam || (now && now->CurrentUserRole != old->CurrentUserRole)) TeamChanged.Raise();
  else if (now && (now->MemberCount != old->MemberCount || now->Icon != old->Icon)) TeamInfoChanged.Raise();
}

Task<> NakamaTeamManager::UpdatePlayerLeaderboardRecordMetadataAsync() {
  if (StaticPlayerPref::LastOpenedLevel() == 0) co_return;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    co_await NakamaClientRpcExtensions::RpcLeaderboardUpdateRecordMetadataAsync(_client, session,
                                                                                GetMetadata(_currentUserTeam));
    Log::Info("Updated leaderboard record metadata.");
  } catch (const std::exception& error) {
    Log::Warning("Failed to update record metadata: {0}", error.what());
  }
}

Task<> NakamaTeamManager::RefreshCurrentUserTeamAsync() {
  const int refresh = ++refreshes;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto groups = co_await _client.ListUserGroupsAsync(session, session.UserId, std::nullopt, 1);
    if (refresh < latestAnswer) co_return;  // a later one has come already
    latestAnswer = refresh;
    bool isFirst = !std::exchange(_isTeamKnown, true);
    if (groups.empty()) {
      SetCurrentUserTeam({});
      // The boards may still name a team that the player has lost since the game was closed.
      if (isFirst) UpdatePlayerLeaderboardRecordMetadataAsync().Forget();
      co_return;
    }
    auto role = TeamUserRole(int(groups[0].State));
    if (IsTeamMember(role) || IsTeamCandidate(role))
      SetCurrentUserTeam(std::make_shared<NakamaTeam>(groups[0].Group, role));
  } catch (const std::exception& error) {
    Log::Warning("The team can't be read: {0}", error.what());
  }
}

static auto refreshOnItsPage = ScrollMenu::Turned.Always([](int, int now) {
  auto root = NakamaInitializer::Instance;
  if (now == TeamPage && root && root->IsPlayerOnline()) root->TeamManager->RefreshCurrentUserTeamAsync().Forget();
});

void NakamaTeamManager::OnReceivedChannelMessage(const ApiChannelMessage& message) {
  if (IsTeamMember(CurrentUserRole()) && IsGroupMessage(NakamaMessageCode(message.Code)))
    RefreshCurrentUserTeamAsync().Forget();
}
void NakamaTeamManager::OnReceivedNotification(const ApiNotification& notification) {
  constexpr int acceptedIntoTeam = -4;
  if (notification.Code == acceptedIntoTeam) RefreshCurrentUserTeamAsync().Forget();
}
