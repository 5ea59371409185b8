// What a player does with teams: founds, changes, joins and leaves them.
#include "analytics/EventManager.h"
#include "app/goods/Goods.h"
#include "engine/Log.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/text/InputValidator.h"
#include "foundation/text/QelUtil.h"
#include "foundation/text/Trimmed.h"
#include "online/backend/UserRegionService.h"
#include "online/teams/AccountNote.h"
#include "online/teams/NakamaTeamManager.h"

// The name of a team that isn't paid for yet: whether the server founds it isn't known.
static AccountNote UnpaidTeamOf(const std::string& userId) { return {"unpaidTeam", userId}; }

int NakamaTeamManager::CreationCost() {
  // The cost goes by the level at the time of the call, so it may differ between showing it and
  // paying.
  int level = StaticPlayerPref::LastOpenedLevel_DefaultOne();
  return EditorClassInitializer::Instance->GetCurrentConceptEconomySink(level).teamCreate;
}
int NakamaTeamManager::DetermineHighestMinLevelFor(int level) {
  // Whole-number division rounds down to a step of 50: 137 gives 100, and 49 gives 0.
  return level / NakamaTeam::TeamMinLevelIncrement * NakamaTeam::TeamMinLevelIncrement;
}
int NakamaTeamManager::HighestMinLevelForPlayer() {
  return DetermineHighestMinLevelFor(StaticPlayerPref::LastOpenedLevel());
}

bool NakamaTeamManager::IsTeamNameValid(std::string_view name) {
  return InputValidator::IsInputValidAllowWhiteSpace(name, 3, NakamaTeam::TeamNameMaxLength);
}
bool NakamaTeamManager::IsTeamDescriptionValid(std::string_view description) {
  return InputValidator::IsInputValidAllowEmptyOrWhiteSpace(description, 0, NakamaTeam::TeamDescMaxLength);
}

static void Need(bool isSo, const std::string& otherwise) {
  // The operations catch this, log it and answer Failed, unless they have set another result
  // before.
  if (!isSo) throw std::runtime_error(otherwise);
}
static void NeedDescription(const std::string& description) {
  Need(NakamaTeamManager::IsTeamDescriptionValid(description), "Team description not allowed: " + description);
}
static void NeedLevelFor(int minLevel) {
  int level = StaticPlayerPref::LastOpenedLevel();
  // Nobody can ask of others what he hasn't reached himself.
  Need(level >= minLevel, Format("Player level ({0}) is too low for min level ({1})", level, minLevel));
}

// --- founding
Task<TeamCreateResult> NakamaTeamManager::CreateTeamAsync(std::string name, std::string description, int emblem,
                                                          bool isOpen, int minLevel) {
  auto result = TeamCreateResult::Failed;
  // A second call fails at once instead of queueing, so tapping twice can't found a second team
  // after the first.
  if (isFounding) co_return result;
  isFounding = true;
  try {
    // Waits for a joining under way, which could otherwise put the player into a team between the
    // check and the founding.
    auto turn = co_await entering.Take();
    result = co_await Found(name, description, emblem, isOpen, minLevel);
  } catch (const std::exception& error) {
    Log::Warning("The team isn't founded: {0}", error.what());
  }
  isFounding = false;
  co_return result;
}

Task<TeamCreateResult> NakamaTeamManager::Found(std::string name, std::string description, int emblem, bool isOpen,
                                                int minLevel) {
  // Cleaned before the check and the note: the name noted has to be the one sent, as
  // SettleFounding compares it with the server's.
  name = QelUtil::CleanUpWhiteSpace(name);
  description = QelUtil::CleanUpWhiteSpace(description);
  Need(IsTeamNameValid(name), "Team name not allowed: " + name);
  NeedDescription(description);
  NeedLevelFor(minLevel);
  auto session = co_await _sessionProvider.PrepareSessionAsync();
  Need(co_await ReadCurrentUserTeam(), "The player's team isn't known.");
  // Having asked to join elsewhere is no obstacle: those requests are withdrawn once the team is
  // there.
  Need(!IsTeamMember(CurrentUserRole()), "Player is already in a team.");

  // Noted before the call. If the answer is lost, a later reading that finds him leading a team of
  // this name still takes the coins.
  UnpaidTeamOf(session.UserId).Set(name);
  bool isTaken = false;
  try {
    auto group = co_await Rpc::RpcCreateTeamAsync(_client, session, name, description, _teamCapacity, isOpen, minLevel,
                                                  _userRegionService.UserRegionCode(), Format("{0}", emblem));
    auto team = std::make_shared<NakamaTeam>(group, TeamUserRole::SuperAdmin);
    team->Score = LevelStarController::Instance->CountAll();  // as the server will soon have it
    // Counts at once, and readings asked for before it can't take the team away again.
    Choose(team);
  } catch (const ApiResponseException& refusal) {
    constexpr int taken = 6;
    isTaken = refusal.GrpcStatusCode == taken;  // perhaps by himself, a moment ago: that answer may have been lost
    // Other refusals end the founding. Failures that aren't refusals go on below, where the server
    // is asked what has become of it.
    if (!isTaken) throw;
  } catch (const std::exception& error) {
    Log::Warning("Nobody knows whether the team is founded: {0}", error.what());
  }
  // A reading is needed only if no answer has made him the leader. It also tells whether a taken
  // name is his own team.
  bool isKnown = CurrentUserRole() == TeamUserRole::SuperAdmin || co_await ReadCurrentUserTeam();
  // For the team set by Choose, which doesn't settle. After a reading the note may be gone
  // already, and then this does nothing.
  SettleFounding();
  if (CurrentUserRole() != TeamUserRole::SuperAdmin) {
    // The note goes only if the name is taken and the reading shows that he doesn't lead it. In
    // doubt it stays, so that a later reading can still settle it.
    if (isTaken && isKnown) UnpaidTeamOf(session.UserId).Delete();
    co_return isTaken ? TeamCreateResult::NameTaken : TeamCreateResult::Failed;
  }
  CancelPreviousJoinRequestsAsync(session).Forget();
  UpdateScore(session, _currentUserTeam->Id).Forget();
  co_return TeamCreateResult::Created;
}

void NakamaTeamManager::SettleFounding() {
  auto unpaid = UnpaidTeamOf(_sessionProvider.CurrentUserId());
  auto name = unpaid.Get();
  // Runs after each reading that counts, so it has to do nothing unless a note is open and its
  // team has come.
  if (name.empty() || CurrentUserRole() != TeamUserRole::SuperAdmin || _currentUserTeam->Name != name) return;
  // Before paying, so that a further call finds no name and doesn't take the coins twice.
  unpaid.Delete();
  int cost = CreationCost(), coins = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal);
  // With a cost of 100 and 60 coins left, 60 are taken: the team exists and can't be refused any
  // more.
  Goods::Pay(std::min(cost, coins));
  EventManager::TeamCreated(_currentUserTeam->Id, cost);
}

// Where he has asked to join before, and may have been let in a moment ago. One that stays doesn't matter: it is
// withdrawn with the next founding.
Task<> NakamaTeamManager::CancelPreviousJoinRequestsAsync(Session session) {
  try {
    // Copied before the waits, during which the player's team may change.
    auto founded = _currentUserTeam->Id;
    auto groups = co_await _client.ListUserGroupsAsync(session, session.UserId, std::nullopt, 100);
    for (auto& one : groups)
      if (one.Group.Id != founded) co_await _client.LeaveGroupAsync(session, one.Group.Id);
  } catch (const std::exception& error) {
    Log::Warning("An earlier request to join can't be withdrawn: {0}", error.what());
  }
}

Task<> NakamaTeamManager::UpdateScore(Session session, std::string teamId) {
  // Callers don't wait for it, so it handles its own errors; a failure doesn't change their
  // result.
  try {
    co_await Rpc::RpcUpdateTeamScoreAsync(_client, session, teamId);
  } catch (const std::exception& error) {
    Log::Warning("The team's score can't be updated: {0}", error.what());
  }
}

// --- changing
Task<TeamUpdateResult> NakamaTeamManager::UpdateTeamAsync(TeamChange change) {
  auto result = TeamUpdateResult::Failed;
  if (!change.Description && !change.Emblem && !change.IsOpen && !change.MinLevel) co_return result;
  try {
    if (change.Description) {
      // A blank text clears the description, which differs from one that isn't set and so stays.
      change.Description = IsBlank(*change.Description) ? "" : QelUtil::CleanUpWhiteSpace(*change.Description);
      NeedDescription(*change.Description);
    }
    if (change.MinLevel) NeedLevelFor(*change.MinLevel);
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    // Read anew, as he may have lost the role that lets him change the team.
    Need(co_await ReadCurrentUserTeam(), "The player's team isn't known.");
    auto team = _currentUserTeam;
    Need(team != nullptr, "Player isn't in a team.");
    Need(CanUpdateTeam(team->CurrentUserRole), "Player cannot update team.");
    if (change.MinLevel) {
      auto details = co_await GetTeamDetailsAsync(team);
      Need(details.has_value(), "The team's members aren't known.");
      // Set before Need throws, so that it survives the catch. If the weakest member is at 120,
      // the highest is 100, and 150 gives LevelTooHigh.
      if (*change.MinLevel > details->HighestMinLevel()) result = TeamUpdateResult::LevelTooHigh;
      Need(result != TeamUpdateResult::LevelTooHigh,
           Format("Player level (team) is too low for min level ({0})", *change.MinLevel));
    }
    co_await Rpc::RpcUpdateTeamAsync(_client, session, team->Id, change);
    // Raises TeamInfoChanged if the change shows. Whether it can be read doesn't matter for the
    // result: the server has accepted the change.
    co_await ReadCurrentUserTeam();
    result = TeamUpdateResult::Updated;
  } catch (const std::exception& error) {
    Log::Warning("The team isn't changed: {0}", error.what());
  }
  co_return result;
}

// --- joining
static void NeedToJoin(bool isSo, const char* otherwise) {  // to ask again won't help
  constexpr int forbidden = 403, denied = 7;
  // Thrown as the type that the server's refusals have, so TryJoinTeamAsync tells both apart from
  // passing failures in one place.
  if (!isSo) throw ApiResponseException(forbidden, denied, otherwise);
}

Task<TeamJoinResult> NakamaTeamManager::TryJoinTeamAsync(std::string teamId) {
  try {
    auto turn = co_await entering.Take();
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    Need(co_await ReadCurrentUserTeam(), "The player's team isn't known.");
    // Stricter than founding: a request to another team also stands in the way, and has to be
    // taken back first.
    Need(!_currentUserTeam, "Player is already in a team.");
    auto group = co_await Rpc::RpcSearchTeamByIdAsync(_client, session, teamId);
    NeedToJoin(group.has_value(), "There is no such team.");
    // The role is what an open or closed team should lead to; Join falls back on it if the team
    // can't be read afterwards.
    auto team = std::make_shared<NakamaTeam>(*group, group->Open ? TeamUserRole::Member : TeamUserRole::JoinRequest);
    NeedToJoin(!team->IsFull(), "The team is full.");
    NeedToJoin(StaticPlayerPref::LastOpenedLevel() >= team->MinLevel, "Player level is not high enough.");
    bool isBanned = co_await Rpc::RpcIsBannedFromTeam(_client, session, teamId);
    NeedToJoin(!isBanned, "Player is banned from team.");
    // Awaited inside the try, so that a refusal thrown by Join is caught below.
    co_return co_await Join(session, team);
  } catch (const ApiResponseException& refusal) {
    Log::Warning("The team can't be joined: {0}", refusal.what());
    // A final refusal won't change by asking again; after others the player may try once more.
    co_return refusal.IsFinal() ? TeamJoinResult::Refused : TeamJoinResult::Failed;
  } catch (const std::exception& error) {
    Log::Warning("The team isn't joined: {0}", error.what());
  }
  co_return TeamJoinResult::Failed;
}

Task<TeamJoinResult> NakamaTeamManager::Join(Session session, Team team) {
  bool isDone = false;
  try {
    co_await _client.JoinGroupAsync(session, team->Id);
    isDone = true;
  } catch (const ApiResponseException&) {
    // The server has said no, so there is nothing to find out. After other errors it may have let
    // him in, and the reading tells.
    throw;
  } catch (const std::exception& error) {
    Log::Warning("Nobody knows whether the team is joined: {0}", error.what());
  }
  bool isTeamRead = co_await ReadCurrentUserTeam();
  // Accepted but not readable: the expected role stands in until a reading works.
  if (!isTeamRead && isDone) Choose(team);
  if (!_currentUserTeam || _currentUserTeam->Id != team->Id) co_return TeamJoinResult::Failed;
  UpdateScore(session, team->Id).Forget();
  // By the role as it is now: if the team was closed a moment before, he is a candidate and gets
  // Pending.
  co_return IsTeamMember(CurrentUserRole()) ? TeamJoinResult::Joined : TeamJoinResult::Pending;
}

// --- leaving
Task<bool> NakamaTeamManager::LeaveTeamAsync() {
  Team team;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    Need(co_await ReadCurrentUserTeam(), "The player's team isn't known.");
    team = _currentUserTeam;
    Need(team != nullptr, "Player isn't in a team.");
    bool isLast = team->CurrentUserRole == TeamUserRole::SuperAdmin && team->MemberCount == 1;
    // Before he leaves, because requests are read only for who leads the team. Whether all could
    // be rejected doesn't hold him up.
    if (isLast) co_await RejectAllJoinRequestsAsync();
    if (IsTeamCandidate(team->CurrentUserRole)) co_await _client.LeaveGroupAsync(session, team->Id);
    else co_await Rpc::RpcLeaveTeamAsync(_client, session, team->Id);
    // Readings asked for while he was still in the team can't bring it back. `team` keeps the id
    // for the score.
    Choose({});
    // After the last one nobody is left whose score could count.
    if (!isLast) UpdateScore(session, team->Id).Forget();
    co_return true;
  } catch (const std::exception& error) {
    Log::Warning("The team isn't left: {0}", error.what());
  }
  // The server may have done it though the answer was lost, so a fresh reading decides. Without
  // `team` the attempt ended before anything was sent.
  co_return team&& co_await ReadCurrentUserTeam() && (!_currentUserTeam || _currentUserTeam->Id != team->Id);
}
