// The player's own request for lives, and how each life that has come reaches his bank exactly once.
//
// Taking lives is a change of the stored request, which happens as a whole or not at all. It carries a number that the
// device has noted before, with how many lives it is about. So after a lost answer, or when the game was killed, the
// number tells whether they were taken: then they go to the bank in the frame in which the note is deleted. As long as
// the request is the one that was to be changed, the change may still be on its way: then it is made again as it was.
#include <random>

#include "engine/Log.h"
#include "foundation/time/Clock.h"
#include "liveops/events/LifeController.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/teams/AccountNote.h"
#include "online/teams/NakamaFreePlayManager.h"
#include "online/teams/NakamaTeamManager.h"

struct NotedClaim {
  std::string version, number;  // of the request that it changes, and its own
  int lives = 0;
};
DESCRIBE(NotedClaim, version, number, lives)
static AccountNote NoteOf(const std::string& userId) { return {"freePlayClaim", userId}; }

// --- when the player may ask again
// Who has asked while the clock was ahead would wait for as long as it was ahead: that counts from now.
static bool IsFromTheFuture(const FreePlayRequest& request) {
  return !Clock::IsNetworkTimeDue() && request.time - Clock::NetworkUtcNow() > TimeSpan::Minutes(1);
}
TimeSpan NakamaFreePlayManager::Cooldown() {
  if (!_currentRequest) return {};
  if (IsFromTheFuture(*_currentRequest)) {
    _currentRequest->time = Clock::NetworkUtcNow();
    ProcessReceivedFreePlayAsync().Forget();  // which stores that
  }
  return std::min(DefaultCooldown, _currentRequest->time + DefaultCooldown - Clock::NetworkUtcNow());
}

// --- what is stored
void NakamaFreePlayManager::NeedAccount(const std::string& userId) const {
  if (userId != _sessionProvider.CurrentUserId()) throw std::runtime_error("another account is in use now");
}

Task<GameServerSession> NakamaFreePlayManager::Read() {
  auto session = co_await _sessionProvider.PrepareSessionAsync();
  auto there = co_await stored.Read(session);
  NeedAccount(session.UserId);
  _currentRequest.reset();
  if (there.Text) _currentRequest = FromJson<FreePlayRequest>(*there.Text);
  version = there.Version;
  SettleClaim(session.UserId);
  co_return session;
}

Task<bool> NakamaFreePlayManager::Store(Session session, FreePlayRequest request) {
  auto copy = co_await stored.Replace(session, version, ToJson(request));
  if (!copy) co_return false;
  NeedAccount(session.UserId);
  version = copy->Version;
  _currentRequest = request;
  isMessageOld = true;
  Show(request);
  co_return true;
}

// --- taking what mates have sent
void NakamaFreePlayManager::SettleClaim(const std::string& userId) {
  auto note = NoteOf(userId);
  if (note.Get().empty()) return;
  auto noted = FromJson<NotedClaim>(note.Get());
  if (noted.version == version) return;
  if (_currentRequest && _currentRequest->claims.find(noted.number) != std::string::npos) {
    LifeController::Instance->AddLifeToBank(noted.lives);
    Log::Info("{0} lives from team mates are in the bank.", noted.lives);
  }
  note.Delete();
}

static std::string NewNumber() {  // always as long, so that none is a part of another
  return Format("{0}.", 100'000'000 + std::random_device()() % 900'000'000);
}

Task<GameServerSession> NakamaFreePlayManager::Claim() {
  constexpr std::size_t longestClaims = 100;
  for (ServerValue::Tries tries;; tries.Next()) {
    auto session = co_await Read();
    if (!_currentRequest) co_return session;
    auto next = *_currentRequest;
    int lives = next.HelperCount() - next.claimedCount;
    bool isAhead = IsFromTheFuture(next);
    if (lives <= 0 && !isAhead) co_return session;
    if (isAhead) next.time = Clock::NetworkUtcNow();
    if (lives > 0) {
      auto note = NoteOf(session.UserId);
      if (note.Get().empty()) note.Set(ToJson(NotedClaim{version, NewNumber(), lives}));
      auto claim = FromJson<NotedClaim>(note.Get());
      next.claimedCount += lives;
      next.claims += claim.number;
      if (next.claims.size() > longestClaims) next.claims.erase(0, next.claims.find('.') + 1);
    }
    bool isStored = co_await Store(session, next);
    if (isStored) {
      SettleClaim(session.UserId);
      co_return session;
    }
  }
}

Task<> NakamaFreePlayManager::ProcessReceivedFreePlayAsync() {
  if (std::exchange(isDue, true)) co_return;
  auto mine = co_await turns.Take();
  isDue = false;
  try {
    auto session = co_await Claim();
    co_await LeaveBehind(session);
    co_await Post(session);
  } catch (const std::exception& error) {
    Log::Warning("The player's request for lives can't be kept up: {0}", error.what());
  }
  FreePlayRequestsChanged.Raise();
}

// --- in another team, or none. What is left of the request is when he can ask again.
Task<bool> NakamaFreePlayManager::TryDelete(Session session) {
  auto gone = co_await stored.Replace(session, version, std::nullopt);
  if (!gone) co_return false;
  _currentRequest.reset();
  version = gone->Version;
  co_return true;
}

Task<> NakamaFreePlayManager::LeaveBehind(Session session) {
  for (ServerValue::Tries tries;; tries.Next()) {
    if (!_currentRequest || !NakamaTeamManager::IsTeamKnown()) co_return;
    auto team = NakamaTeamManager::CurrentUserTeam();
    if (team && IsTeamMember(team->CurrentUserRole) && team->Id == _currentRequest->teamId) co_return;
    auto next = *_currentRequest;
    next.teamId = next.messageId = "";
    bool isCooling = IsCooldownInProgress();
    if (isCooling && _currentRequest->teamId.empty()) co_return;
    auto change = isCooling ? Store(session, next) : TryDelete(session);
    bool isLeft = co_await change;
    if (isLeft) co_return;
    session = co_await Claim();
  }
}

// --- asking
FreePlayRequestValidation NakamaFreePlayManager::Validate() {
  if (!IsTeamMember(NakamaTeamManager::CurrentUserRole())) return FreePlayRequestValidation::IsNotInTeam;
  if (LifeController::Instance->LifeBank > MaxAmountBeforeRequest) return FreePlayRequestValidation::HasTooManyKeys;
  if (IsCooldownInProgress()) return FreePlayRequestValidation::IsInCooldown;
  return FreePlayRequestValidation::IsValid;
}

Task<FreePlayRequestValidation> NakamaFreePlayManager::RequestFreePlayAsync() {
  auto result = Validate();
  if (result != FreePlayRequestValidation::IsValid) co_return result;
  auto mine = co_await turns.Take();
  try {
    result = co_await Ask();
  } catch (const std::exception& error) {
    Log::Warning("The player can't ask for lives: {0}", error.what());
    result = FreePlayRequestValidation::UnknownError;
  }
  mine.reset();
  ProcessReceivedFreePlayAsync().Forget();  // and tells the team
  co_return result;
}

Task<FreePlayRequestValidation> NakamaFreePlayManager::Ask() {
  for (ServerValue::Tries tries;; tries.Next()) {
    auto session = co_await Claim();  // also what has come for the one before
    auto result = Validate();
    if (result != FreePlayRequestValidation::IsValid) co_return result;
    FreePlayRequest next;
    next.time = Clock::NetworkUtcNow();
    next.ownerId = session.UserId;
    next.ownerDisplayName = NakamaSessionProvider::DisplayName();
    next.teamId = NakamaTeamManager::CurrentUserTeam()->Id;
    if (_currentRequest) next.claims = _currentRequest->claims;
    auto before = _currentRequest ? _currentRequest->messageId : "";
    bool isStored = co_await Store(session, next);
    if (!isStored) continue;
    messageBefore = before;
    co_return result;
  }
}

// Shows it in the team's channel. Without a line that waits until there is one, and mates find it on the server.
Task<> NakamaFreePlayManager::Post(Session session) {
  if (!_currentRequest || !IsInTeam(_currentRequest->teamId) || !SocketManager) co_return;
  auto shown = *_currentRequest;
  bool isNew = shown.messageId.empty();
  if (!SocketManager->IsConnected()) {
    if (isNew) SocketManager->RetryConnectionAsync().Forget();
    co_return;
  }
  auto channel = SocketManager->Channel()->Id;
  if (!isNew) {
    if (std::exchange(isMessageOld, false))
      co_await SocketManager->Socket()->UpdateChatMessageAsync(channel, shown.messageId, ToJson(shown));
    co_return;
  }
  if (auto old = std::exchange(messageBefore, ""); !old.empty()) co_await RemoveMessage(channel, old);
  if (!SocketManager->IsConnected()) co_return;
  auto message = co_await SocketManager->Socket()->WriteChatMessageAsync(channel, ToJson(shown));
  for (ServerValue::Tries tries; _currentRequest; tries.Next()) {
    auto next = *_currentRequest;
    next.messageId = message.MessageId;
    bool isStored = co_await Store(session, next);
    if (isStored) break;
    session = co_await Claim();
  }
  isMessageOld = false;
}
Task<> NakamaFreePlayManager::RemoveMessage(std::string channel, std::string message) {
  try {
    co_await SocketManager->Socket()->RemoveChatMessageAsync(channel, message);
  } catch (const std::exception& error) {
    Log::Info("Ignoring error while trying to remove message (requesting key): {0}", error.what());
  }
}
