/*
 * Keeps what the server last said of the player's team in statics that the game reads, and tells
 * listeners when it changes. Channel messages, notifications, a new connection, the team page and
 * a changed account lead to ReadCurrentUserTeam, whose answer goes through SetCurrentUserTeam;
 * what the player does himself gets there through Choose. Readings are numbered, so that a late
 * answer can't replace a newer one. _isTeamKnown has to be set before the team, since a listener
 * of TeamChanged reads it to decide whether the boards are told.
 */
#include "online/teams/NakamaTeamManager.h"

#include "engine/Log.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "map/ScrollMenu.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/teams/NakamaClientRpcExtensions.h"
#include "online/teams/NakamaSocketMessageHandler.h"

DESCRIBE(NakamaTeamManager, RefreshCurrentUserTeamAsync, CurrentUserRole, IsFeatureEnabled, CreateTeamAsync,
         TryJoinTeamAsync, LeaveTeamAsync, AcceptJoinRequestAsync, RejectJoinRequestAsync, RejectAllJoinRequestsAsync,
         PromoteMemberAsync, DemoteMemberAsync, BanMemberAsync, KickMemberAsync)

NakamaTeamManager::NakamaTeamManager(GameServerClient& client, int teamCapacity, ISessionProvider& sessions,
                                     IUserRegionService& regions, NakamaLeaderboardManager& boards)
    : _client(client),
      _teamCapacity(teamCapacity),
      _sessionProvider(sessions),
      _userRegionService(regions),
      _leaderboardManager(boards) {
  NakamaSessionProvider::AccountChanged.Add(this, &NakamaTeamManager::OnAccountChanged);
  TeamChanged.Add(this, [this] { UpdatePlayerLeaderboardRecordMetadataAsync().Forget(); });
  if (auto internet = InternetConnectionListener::Instance)
    internet->CanConnectChanged.Add(this, [this](bool can) {
      if (can) RefreshCurrentUserTeamAsync().Forget();
    });
}
NakamaTeamManager::~NakamaTeamManager() {
  // These are static and would outlive the manager.
  _currentUserTeam.reset();
  _isTeamKnown = false;
}

bool NakamaTeamManager::IsFeatureEnabled() {
  return StaticPlayerPref::LastOpenedLevel() >= StaticGameVariables::TeamOpeningLevel();
}

static bool IsShownAlike(const NakamaTeam& a, const NakamaTeam& b) {
  return a.MemberCount == b.MemberCount && a.Icon == b.Icon && a.Description == b.Description && a.IsOpen == b.IsOpen &&
         a.MinLevel == b.MinLevel;
}

Task<> NakamaTeamManager::UpdatePlayerLeaderboardRecordMetadataAsync() {
  // While the team isn't known, silence is better than telling the boards that there is none.
  if (StaticPlayerPref::LastOpenedLevel() == 0 || !_isTeamKnown) co_return;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    co_await NakamaClientRpcExtensions::RpcLeaderboardUpdateRecordMetadataAsync(_client, session,
                                                                                GetMetadata(_currentUserTeam));
    Log::Info("Updated leaderboard record metadata.");
  } catch (const std::exception& error) {
    Log::Warning("Failed to update record metadata: {0}", error.what());
  }
}

void NakamaTeamManager::SetCurrentUserTeam(Team team) {
  // The new team is in place before the events, so listeners that ask for CurrentUserTeam get it.
  auto old = std::exchange(_currentUserTeam, team);
  // Makes a reading of join requests that is under way start over for the new team or role.
  ++joinRequestNews;
  bool hasOtherMembers = std::exchange(haveMembersChanged, false);
  // None before and none now counts as the same, so nothing is raised then.
  bool isSameTeam = old ? team && team->Id == old->Id : !team;
  if (!isSameTeam || (team && team->CurrentUserRole != old->CurrentUserRole)) {
    if (team && IsTeamMember(team->CurrentUserRole)) LearnMemberNames(team).Forget();
    TeamChanged.Raise();
  } else if (team && (hasOtherMembers || !IsShownAlike(*team, *old))) {
    TeamInfoChanged.Raise();
  }
  RefreshJoinRequestsAsync().Forget();
}

void NakamaTeamManager::Choose(Team team) {
  // Numbers this choice like a reading. If reading 4 is under way, both counters become 5, and its
  // answer is dropped as 4 < 5.
  latestAnswer = ++refreshes;
  _isTeamKnown = true;
  SetCurrentUserTeam(std::move(team));
}
void NakamaTeamManager::OnAccountChanged() {
  latestAnswer = ++refreshes;
  // Before the team is cleared: otherwise the boards would hear that the new account has no team,
  // though nobody has asked yet.
  _isTeamKnown = false;
  SetCurrentUserTeam({});
  RefreshCurrentUserTeamAsync().Forget();
}

Task<bool> NakamaTeamManager::ReadCurrentUserTeam() {
  // Taken before the first wait, so the numbers follow the order of asking, not of answering.
  const int refresh = ++refreshes;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto groups = co_await _client.ListUserGroupsAsync(session, session.UserId, std::nullopt, 1);
    if (refresh < latestAnswer) co_return true;  // a later one has come already
    latestAnswer = refresh;
    Team team;
    // The server's state becomes the role by its number, so TeamUserRole has to keep its order.
    if (!groups.empty()) team = std::make_shared<NakamaTeam>(groups[0].Group, TeamUserRole(int(groups[0].State)));
    // The boards may still name a team that the player has lost since the game was closed.
    if (!std::exchange(_isTeamKnown, true) && !team) UpdatePlayerLeaderboardRecordMetadataAsync().Forget();
    SetCurrentUserTeam(team);
    // Here a founding whose answer was lost gets paid for, once the team turns up.
    SettleFounding();
    co_return true;
  } catch (const std::exception& error) {
    Log::Warning("The team can't be read: {0}", error.what());
  }
  co_return false;
}
Task<> NakamaTeamManager::RefreshCurrentUserTeamAsync() { co_await ReadCurrentUserTeam(); }

static auto refreshOnItsPage = ScrollMenu::Turned.Always([](int, int now) {
  auto root = NakamaInitializer::Instance;
  if (now != TeamPage || !root || !root->IsPlayerOnline()) return;
  root->TeamManager->RefreshCurrentUserTeamAsync().Forget();
  auto& line = *root->SocketMessageHandler;  // which the server may have closed
  if (NakamaTeamManager::CurrentUserTeam() && !line.IsConnected()) line.RetryConnectionAsync().Forget();
});

void NakamaTeamManager::OnConnected() { RefreshCurrentUserTeamAsync().Forget(); }

Task<> NakamaTeamManager::HearOfMembers() {
  // Set first, as another role leaves the member count as it was and IsShownAlike sees no
  // difference. If the reading fails, it stays set for the next one.
  haveMembersChanged = true;
  co_await ReadCurrentUserTeam();
}
Task<> NakamaTeamManager::HearOfCandidates() {
  // Counted even while a refresh is under way, which then asks again.
  ++joinRequestNews;
  co_await RefreshJoinRequestsAsync();
}
void NakamaTeamManager::OnReceivedChannelMessage(const ApiChannelMessage& message) {
  if (IsTeamMember(CurrentUserRole()) && IsGroupMessage(NakamaMessageCode(message.Code))) members.Hear();
}

void NakamaTeamManager::OnReceivedNotification(const ApiNotification& notification) {
  constexpr int acceptedIntoTeam = -4, somebodyAsksToJoin = -5;
  // The reading finds the role turned from JoinRequest to Member, and that raises TeamChanged.
  if (notification.Code == acceptedIntoTeam) members.Hear();
  if (notification.Code == somebodyAsksToJoin) candidates.Hear();
}
