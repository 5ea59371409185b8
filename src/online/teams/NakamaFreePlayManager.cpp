/*
 * Keeps the team's life requests as the server lists them, and sets off the processing of lives
 * that have come for the player. A new team, another account, a regained connection and an opened
 * line all lead to Follow. Its read ends in Take, which replaces the list, while Show puts in a
 * single request at once. They are tied by `news`: it is counted up when a running read may have
 * become stale, and that read then drops its answer and asks again.
 */
#include "online/teams/NakamaFreePlayManager.h"

#include "foundation/common/InternetConnectionListener.h"
#include "liveops/events/LifeShopPopup.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/backend/PlayersCollection.h"
#include "online/teams/NakamaClientRpcExtensions.h"
#include "online/teams/NakamaTeamManager.h"

DESCRIBE(NakamaFreePlayManager, RequestFreePlayAsync, ProcessReceivedFreePlayAsync, GetTeamFreePlayRequestsAsync,
         IsCooldownInProgress, HelpRewardAmount)

using Rpc = NakamaClientRpcExtensions;

// Having a current team isn't enough: the role has to be a member's, too.
bool NakamaFreePlayManager::IsInTeam(const std::string& teamId) {
  auto team = NakamaTeamManager::CurrentUserTeam();
  return team && IsTeamMember(team->CurrentUserRole) && team->Id == teamId;
}

static auto isInTeam =
    LifeShopPopup::IsInTeam.Always([] { return IsTeamMember(NakamaTeamManager::CurrentUserRole()); });

NakamaFreePlayManager::NakamaFreePlayManager(GameServerClient& client, ISessionProvider& sessions)
    : _client(client), _sessionProvider(sessions), stored(client, playersCollection, "freePlayRequest") {
  NakamaTeamManager::TeamChanged.Add(this, &NakamaFreePlayManager::Follow);
  NakamaSessionProvider::AccountChanged.Add(this, &NakamaFreePlayManager::OnAccountChanged);
  auto internet = InternetConnectionListener::Instance;
  if (!internet) return;
  internet->CanConnectChanged.Add(this, &NakamaFreePlayManager::OnCanConnectChanged);
  // Passes on the present state by hand, so that a game which is online already needn't wait for a
  // change.
  OnCanConnectChanged(internet->CanConnect());
}
void NakamaFreePlayManager::OnCanConnectChanged(bool canConnect) {
  if (canConnect) Follow();
}
void NakamaFreePlayManager::OnConnected() { Follow(); }
void NakamaFreePlayManager::OnAccountChanged() {
  // Both belong to the former account, so they go before anything is read for the new one.
  _currentRequest.reset();
  _requestsInTeam.clear();
  Follow();
}
void NakamaFreePlayManager::Follow() {
  GetTeamFreePlayRequestsAsync().Forget();
  ProcessReceivedFreePlayAsync().Forget();
  SendAgain();
}

// --- the team's requests
Task<> NakamaFreePlayManager::GetTeamFreePlayRequestsAsync() {
  ++news;
  // Joins a read that is under way instead of starting a second. Having raised `news` first, the
  // caller still waits for an answer asked for after his call: a read begun at 3 sees 4, drops its
  // answer and goes round again.
  if (!reading || reading->IsDone()) reading = ReadRequestsInTeam();
  // A copy, since `reading` may be replaced during the wait.
  auto mine = *reading;
  co_await mine;
}
Task<> NakamaFreePlayManager::ReadRequestsInTeam() {
  for (int heard = -1; heard != news;) {  // an answer may be older than what was heard meanwhile
    heard = news;
    try {
      std::vector<FreePlayRequest> requests;
      // Without membership nothing is asked, and the empty list clears what was shown.
      if (IsTeamMember(NakamaTeamManager::CurrentUserRole())) {
        auto team = NakamaTeamManager::CurrentUserTeam();
        auto session = co_await _sessionProvider.PrepareSessionAsync();
        requests = co_await Rpc::RpcGetTeamFreePlayRequests(_client, session, team->Id);
      }
      if (heard == news) Take(std::move(requests));
    } catch (const std::exception& error) {
      Log::Warning("The team's requests for lives can't be read: {0}", error.what());
    }
  }
}

FreePlayRequest* NakamaFreePlayManager::Find(const std::string& ownerId) {
  auto found = std::ranges::find(_requestsInTeam, ownerId, &FreePlayRequest::ownerId);
  return found == _requestsInTeam.end() ? nullptr : &*found;
}

void NakamaFreePlayManager::Take(std::vector<FreePlayRequest> requests) {
  _requestsInTeam = std::move(requests);
  // Oldest first; requests of the same time keep the server's order.
  std::ranges::stable_sort(_requestsInTeam, {}, &FreePlayRequest::time);
  if (auto* mine = Find(_sessionProvider.CurrentUserId())) {
    // With 3 helpers and 1 life claimed, 2 are still to be fetched.
    if (mine->HelperCount() > mine->claimedCount) ProcessReceivedFreePlayAsync().Forget();
  } else if (_currentRequest && IsInTeam(_currentRequest->teamId)) {
    // The server's answer lacks the player's request, so the known one is added, behind the sorted
    // ones.
    _requestsInTeam.push_back(*_currentRequest);
    if (!_currentRequest->IsFull()) ProcessReceivedFreePlayAsync().Forget();  // by now it is: full ones aren't listed
  }
  FreePlayRequestsChanged.Raise();
}

// It only says that there is news. What stands in it is for testers to read.
void NakamaFreePlayManager::OnReceivedChannelMessage(const ApiChannelMessage&) { messages.Hear(); }

void NakamaFreePlayManager::Show(FreePlayRequest request) {
  if (!IsInTeam(request.teamId)) return;
  auto* old = Find(request.ownerId);
  // The same time means the same request, so its helpers are merged. An older request's helpers
  // don't count for a new one.
  if (old && old->time == request.time)  // what mates have sent may be newer than what the owner knew
    for (auto& helper : old->helperIds) request.AddHelper(helper);
  // Leaves one request per owner. `old` mustn't be used from here on.
  std::erase_if(_requestsInTeam, [&](auto& one) { return one.ownerId == request.ownerId; });
  _requestsInTeam.push_back(request);
  ++news;
  FreePlayRequestsChanged.Raise();
}
