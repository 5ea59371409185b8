/*
 * Signs the player in to the game server and hands the same session task to everybody who needs
 * one. PrepareSessionAsync reuses that task, restores the stored token or starts SignIn, which
 * asks Authenticate for the device's or the social network's account. SignIn waits for all its
 * answers first and stores the outcome only if attempts still has its number, so ClearSession can
 * outdate it at any moment. Name and user id are stored apart from the session and can be read
 * without a server.
 */
#include "online/backend/NakamaSessionProvider.h"

#include "engine/RandomBytes.h"
#include "foundation/prefs/PlayerId.h"
#include "foundation/prefs/StoredSecret.h"
#include "foundation/text/QelUtil.h"
#include "foundation/text/Trimmed.h"
#include "foundation/time/TestersTime.h"
#include "online/backend/FacebookHelper.h"
#include "online/backend/NakamaInitializer.h"
#include "online/save/AccountCopies.h"
#include "platform/analytics/Analytics.h"
#include "platform/social/FacebookLogin.h"

DESCRIBE(NakamaSessionProvider, _currentUserId, CurrentUserId, PrepareSessionAsync, ClearSession,
         UpdateDisplayNameAsync, RefreshDisplayNameAsync, LogOutFacebookAsync, LinkFacebookAsync, DisplayName, UserId)

static constexpr StoredSecret storedSession{"nakama.session"}, storedDeviceId{"nakama.deviceId"};
// ClearSession leaves these two alone. So the next sign-in can still tell whether the account has
// changed, even in a later run.
static constexpr Stored<std::string> storedUserId{"nakama.userId"}, storedDisplayName{"nakama.displayName"};

static void LogCaught(const char* operation, const std::exception& error) {
  Log::Warning("Caught ({0}): ({1} : {2})", operation, ReadableName(typeid(error)),
               QelUtil::GetDeepExceptionMessage(error));
}

// --- what is known without a server
std::string NakamaSessionProvider::DisplayName() { return storedDisplayName; }
bool NakamaSessionProvider::HasDisplayName() { return !IsBlank(DisplayName()); }
Event<void(std::string)>& NakamaSessionProvider::DisplayNameChanged() { return storedDisplayName.Changed(); }
// Empty until there is a provider, even if an id is stored; HasUserId looks at the stored one and
// can be true by then.
std::string NakamaSessionProvider::UserId() {
  auto root = NakamaInitializer::Instance;
  return root && root->SessionProvider ? root->SessionProvider->CurrentUserId() : "";
}
bool NakamaSessionProvider::HasUserId() { return !IsBlank(storedUserId.Get()); }
void NakamaSessionProvider::EndSession() {
  auto root = NakamaInitializer::Instance;
  // A provider may hold a session in memory or be signing in, which deleting the stored token
  // alone wouldn't end.
  if (root && root->SessionProvider) root->SessionProvider->ClearSession();
  else storedSession.Delete();
}
void NakamaSessionProvider::UpdatePrefs(std::string displayName, std::string userId) {
  auto current = UserId();
  if (!current.empty() && userId != current) return;  // a late answer: another account is in use by now
  // An empty name is stored as well and takes the former one away. An invalid one leaves the name
  // as it was, though the id below is still stored.
  if (displayName.empty() || QelUtil::IsDisplayNameValid(displayName)) storedDisplayName = displayName;
  storedUserId = userId;
}

// Chance itself, not the game's, which journeys repeat.
static std::string NewDeviceId() {
  std::string id;
  // Each byte gives two digits, the high half first: 0xA7 becomes "a7". 16 bytes make an id of 32
  // characters.
  for (unsigned char byte : RandomBytes(16)) id += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
  return id;
}
// Looks in memory, then in the storage, and makes an id only if both are empty. It is stored at
// once, since the server finds the device's account by it.
std::string NakamaSessionProvider::DeviceId() {
  if (_deviceId.empty()) _deviceId = storedDeviceId.Get();
  if (_deviceId.empty()) storedDeviceId.Set(_deviceId = NewDeviceId());
  return _deviceId;
}
std::string NakamaSessionProvider::CurrentUserId() {
  if (_currentUserId.empty()) _currentUserId = storedUserId;
  return _currentUserId;
}

// --- the session
static DateTime OffsetExpireTime() { return passingTime.UtcNow() + TimeSpan::Hours(1); }

// Whether the task can be handed out again. One that still runs counts, so that callers at the
// same time share one sign-in; a failed one doesn't, so that the next call tries anew.
bool NakamaSessionProvider::HoldsStill() {
  if (!_session) return false;
  if (!_session->IsDone()) return true;
  if (_session->HasFailed()) return false;
  // If the device's clock is ahead by days, each new session seems to be over. One an hour will do.
  auto age = passingTime.UtcNow() - signedInAt;
  // After a sign-in at 10:00 the session is reused until 11:00, whatever its expiry says. Later,
  // or if the clock has been set back to before 10:00, the expiry decides.
  bool isNew = age >= TimeSpan() && age < TimeSpan::Hours(1);
  // The expiry is compared with a time one hour ahead: a token that ends at 12:30 is given up at
  // about 11:30, before it can run out in use.
  return isNew || !_session->Result().HasExpired(OffsetExpireTime());
}

Task<GameServerSession> NakamaSessionProvider::PrepareSessionAsync() {
  if (HoldsStill()) return *_session;
  // The stored token is tried only while there is no task. Once a task has failed or run out, a
  // new sign-in follows directly.
  auto kept = _session ? std::nullopt : GameServerSession::Restore(storedSession.Get());
  if (!kept || kept->HasExpired(OffsetExpireTime())) return *(_session = SignIn(++attempts));
  Log::Info("Previous session restored.");
  if (!kept->UserId.empty()) _currentUserId = kept->UserId;
  // A task that is finished by hand, so that a restored session is handed out like any other.
  // signedInAt stays untouched, as it counts real sign-ins only.
  _session.emplace();
  _session->Finish(*kept);
  return *_session;
}

// A subclass replaces this to use another kind of login; SignIn treats the session it gets in the
// same way.
Task<GameServerSession> NakamaSessionProvider::Authenticate() {
  if (FacebookLogin::Instance->IsLoggedIn()) return AuthenticateFacebookAsync();
  return AuthenticateDeviceAsync();
}
Task<GameServerSession> NakamaSessionProvider::AuthenticateDeviceAsync() {
  auto session = client.AuthenticateDeviceAsync(DeviceId(), true);
  Log::Info("Client authenticated (deviceId).");
  return session;
}
Task<GameServerSession> NakamaSessionProvider::SignIn(int attempt) {
  GameServerSession session;
  auto now = passingTime.UtcNow();  // somebody may set the clock before the answer
  try {
    session = co_await Authenticate();
  } catch (const std::exception& error) {
    Log::Warning("Session task has exception: {0}", error.what());
    throw;
  }
  auto before = CurrentUserId();
  bool isOther = !before.empty() && !session.UserId.empty() && before != session.UserId;
  std::string name;
  // Asked before anything is stored: if it fails, the whole sign-in fails and the former account's
  // data stay together.
  if (isOther) name = (co_await client.GetAccountAsync(session)).User.DisplayName;
  // Nothing below waits for an answer, so no other sign-in or ClearSession can come between this
  // check and the storing.
  if (attempt != attempts) throw std::runtime_error("the session has been cleared meanwhile");
  // Has to come before UpdatePrefs, which drops a name whose id isn't the current one.
  if (!session.UserId.empty()) _currentUserId = session.UserId;
  storedSession.Set(session.AuthToken);
  signedInAt = now;
  Log::Info("Created & stored new session!");
  if (isOther) {
    UpdatePrefs(QelUtil::ValidDisplayName(name), session.UserId);  // the former one's mustn't stay
    ReportAccount(session.UserId);
    // Comes last, so that listeners find the new id, token and name in place.
    AccountChanged.Raise();
  }
  co_return session;
}

void NakamaSessionProvider::ClearSession() {
  // If sign-in 3 is waiting, it finds 4 here afterwards and throws instead of storing its token.
  ++attempts;  // a sign-in under way doesn't count any more
  storedSession.Delete();
  _session.reset();
}

// Compares the token first: who learns late that an older one was refused mustn't end the session
// that has replaced it. A sign-in under way is left alone, too.
void NakamaSessionProvider::ForgetSession(const std::string& token) {
  bool isReady = _session && _session->IsDone() && !_session->HasFailed();
  if (isReady && _session->Result().AuthToken == token) ClearSession();
}

// --- the social network
static OrderedMap<std::string, std::string> FacebookAuthVars() {
  OrderedMap<std::string, std::string> vars;
  // IsFacebookAuthenticated looks for this key in the session; the value doesn't matter to it.
  vars["isFacebook"] = "true";
  return vars;
}
static Task<> RequireFacebook() {
  auto state = co_await FacebookHelper::LogInAsync();
  if (state == FacebookHelper::LoginState::NotLoggedIn) throw std::runtime_error("User is not logged in to Facebook.");
}

// Opens the social network's account if the server knows it. If it doesn't, the account is linked
// or made; if the login is refused, the device's account may stand in. Other errors go to the
// caller.
Task<GameServerSession> NakamaSessionProvider::AuthenticateFacebookAsync() {
  bool isUnknown = false, isRefused = false;
  try {
    co_await RequireFacebook();
    auto token = FacebookLogin::Instance->AccessToken();
    // The false forbids making an account here. An unknown one has to come back as an error, so
    // that the device's account can be linked first.
    auto session = co_await client.AuthenticateFacebookAsync(token, false, true, FacebookAuthVars());
    Log::Info("Client authenticated (facebook). FB token: ***");
    co_return session;
  } catch (const ApiResponseException& error) {
    // The outcome is only noted here, because co_await isn't allowed inside a catch block. 5 is
    // gRPC's code for "not found"; a 404 without it is passed on.
    isUnknown = error.StatusCode == 404 && error.GrpcStatusCode == 5;
    isRefused = error.StatusCode == 401;
    if (!isUnknown) LogCaught("AuthenticateFacebookAsync()", error);
    if (!isUnknown && !isRefused) throw;
  }
  if (isRefused) {  // the login has run out, say: the device opens the same account, unless that came from another one
    auto device = co_await AuthenticateDeviceAsync();
    auto own = CurrentUserId();
    if (!own.empty() && own != device.UserId) throw std::runtime_error("Facebook doesn't know the player any more.");
    co_return device;
  }
  Log::Info("Failed to authenticate (facebook). Trying to link account.");
  auto session = co_await AuthenticateNewFacebookAccountAsync();
  co_return session;
}

// The device's account becomes that of the social network, unless it is somebody else's there or on this device.
Task<GameServerSession> NakamaSessionProvider::AuthenticateNewFacebookAccountAsync() {
  // Comes before any request, so a refusal here changes nothing on the server.
  if (AccountCopies::IsAnothers(playerId)) throw std::runtime_error("The player's own progress is still to come.");
  auto token = FacebookLogin::Instance->AccessToken();
  auto device = co_await AuthenticateDeviceAsync();
  auto account = co_await client.GetAccountAsync(device);
  // If taken, linking is left out and isTaken allows the next call to make a separate account. If
  // not, that call may only open the one just linked.
  bool isTaken = !account.User.FacebookId.empty() || AccountCopies::IsAnothersPlayer(device.UserId);
  if (!isTaken) co_await client.LinkFacebookAsync(device, token, true);
  auto session = co_await client.AuthenticateFacebookAsync(token, isTaken, true, FacebookAuthVars());
  co_return session;
}

void NakamaSessionProvider::ReportAccount(const std::string& userId) {
  Analytics::Instance->SetUserProperty("NakamaID", userId);
}
Task<> NakamaSessionProvider::TakeNameFromServer(GameServerSession session) {
  auto users = co_await client.GetUsersAsync(session, GameServerClient::Ids(1, session.UserId));
  // An empty list is a regular answer, so it is made an error before the first user is read.
  if (users.empty()) throw std::runtime_error("User not found");
  UpdatePrefs(users[0].DisplayName, session.UserId);
  ReportAccount(session.UserId);
}

Task<> NakamaSessionProvider::LinkFacebookAsync() {
  try {
    if (!FacebookLogin::Instance->IsLoggedIn()) throw std::runtime_error("User is not logged in to Facebook.");
    auto session = co_await PrepareSessionForceAsync();
    co_await client.LinkFacebookAsync(session, FacebookLogin::Instance->AccessToken(), true);
    co_await TakeNameFromServer(session);
  } catch (const std::exception& error) {
    LogCaught("LinkFacebookAsync()", error);
  }
}
Task<> NakamaSessionProvider::LogOutFacebookAsync() {
  // Has to come first: Authenticate asks IsLoggedIn, and a new sign-in would otherwise open the
  // social network's account again.
  FacebookLogin::Instance->LogOut();
  try {
    auto session = co_await PrepareSessionForceAsync();
    co_await TakeNameFromServer(session);
  } catch (const std::exception& error) {
    LogCaught("LogOutFacebookAsync()", error);
  }
}

// --- the name
Task<bool> NakamaSessionProvider::UpdateDisplayNameAsync(std::string displayName) {
  try {
    // Thrown inside the try, so that an invalid name ends as false, just like a failed request.
    if (!QelUtil::IsDisplayNameValid(displayName))
      throw std::runtime_error(Format("Invalid display name: '{0}'", displayName));
    auto session = co_await PrepareSessionAsync();
    co_await client.UpdateAccountAsync(session, session.Username, displayName);
    // Only after the server has taken the name, so a refused one never shows on the device.
    UpdatePrefs(displayName, session.UserId);
    ReportAccount(session.UserId);
    co_return true;
  } catch (const std::exception& error) {
    LogCaught("UpdateDisplayNameAsync()", error);
  }
  co_return false;
}
// Brings a name that was changed elsewhere to this device. After a failure the stored one stays.
Task<> NakamaSessionProvider::RefreshDisplayNameAsync() {
  try {
    auto session = co_await PrepareSessionAsync();
    auto account = co_await client.GetAccountAsync(session);
    UpdatePrefs(account.User.DisplayName, session.UserId);
    ReportAccount(session.UserId);
  } catch (const std::exception& error) {
    LogCaught("RefreshDisplayNameAsync()", error);
  }
}
