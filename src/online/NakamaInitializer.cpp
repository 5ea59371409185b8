/*
 * Builds the game server's client, the session provider and the online managers as soon as the
 * server's address is settled. Depending on the requirement, that is when a connection is
 * possible, with the built-in addresses, or when the remote settings have been fetched. Both ways
 * lead to InitializeModules, which ends in IsInitialized or in IsMaintenanceMode. A failed fetch
 * decides neither: it sets IsWithoutNetwork and keeps asking. The first requests to the server
 * follow in InitializeAsync, after the managers exist.
 */
#include "online/backend/NakamaInitializer.h"

#include "app/scenes/SceneManagement.h"
#include "engine/Content.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/text/QelUtil.h"
#include "foundation/time/TestersTime.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/backend/TestSessionProvider.h"
#include "online/league/ChampionData.h"
#include "online/league/LevelPool.h"
#include "online/league/NakamaChampionsLeagueManager.h"
#include "online/ranking/NakamaLeaderboardManager.h"
#include "online/save/NakamaPlayerDataManager.h"
#include "online/teams/NakamaFreePlayManager.h"
#include "online/teams/NakamaSocketMessageHandler.h"
#include "online/teams/NakamaTeamManager.h"
#include "online/tournament/NakamaTeamTournamentManager.h"
#include "platform/gameserver/local/LocalGameServers.h"

DESCRIBE(NakamaInitializer, requirement, useTestAccount, testEmail, testPassword, IsInitialized, IsMaintenanceMode,
         IsWithoutNetwork, IsPlayerOnline, IsTestUser, SetIsTestUser)

static const Table<NakamaModuleDataPair> builtIn{"settings.json", "gameServer"};

// Destroying what a unique_ptr holds needs the complete type, and the managers' headers are
// included here.
NakamaInitializer::NakamaInitializer() = default;
NakamaInitializer::~NakamaInitializer() = default;

bool NakamaInitializer::IsPlayerOnline() const { return IsInitialized && InternetConnectionListener::IsOnline(); }

// --- when it begins
void NakamaInitializer::OnAwake() {
  UserRegionService = std::make_unique<SimpleUserRegionService>();
  _isTestUser = QelUtil::IsTestUser();
}
void NakamaInitializer::OnStart() {
  if (requirement == NakamaRequirement::InternetConnection) {
    auto internet = InternetConnectionListener::Instance;
    if (internet->CanConnect()) OnCanConnectChanged(true);
    else internet->CanConnectChanged.Add(this, &NakamaInitializer::OnCanConnectChanged);
    return;
  }
  auto remote = FireEventAndRemoteManager::Instance;
  remote->ContinueAfterFetchCompleted.Add(this, &NakamaInitializer::OnFirebaseFetchCompleted);
  // The fetch may have ended before the handler was added; its result is then taken at once.
  if (remote->IsFetchCompleted() && !remote->IsPlayerAwaited()) OnFirebaseFetchCompleted(remote->Status());
}

// Without a sent entry the built-in one is used whole. A sent entry without a host borrows only
// scheme, host, port and key, so that, for example, its isMaintenance still counts.
static NakamaModuleData Choose(const NakamaModuleDataPair& sent, const char* which) {
  auto* data = sent.Find(which);
  auto* own = builtIn->Find(which);
  if (!data || !data->isThere) return own ? *own : NakamaModuleData();
  auto chosen = *data;
  if (chosen.host.empty() && own) {  // only the settings may mean a server on this machine by that
    chosen.scheme = own->scheme;
    chosen.host = own->host;
    chosen.port = own->port;
    chosen.serverKey = own->serverKey;
  }
  return chosen;
}
static NakamaModuleDataPair SentPair() try {
  return FireEventAndRemoteManager::RemoteConfigGetValue<NakamaModuleDataPair>("nakamaModuleDataPair")
      .value_or(NakamaModuleDataPair());
} catch (const std::exception& error) {
  // The empty pair makes Choose fall back on the built-in addresses, so an unreadable setting
  // doesn't stop the start.
  Log::Warning("The game server's address can't be read: {0}", error.what());
  return {};
}

void NakamaInitializer::OnFirebaseFetchCompleted(FetchStatus status) {
  if (status == FetchStatus::Pending || IsDecided()) return;
  if (status == FetchStatus::Failure) {
    if (!std::exchange(IsWithoutNetwork, true)) Log::Info("MAINTENANCE MODE!");  // until there is a network
    // Failures can be reported again while the questions go on; they must not start a second loop.
    if (!asking.IsRunning()) asking = Run(AskAgain());
    return;
  }
  auto sent = SentPair();
  _testData = Choose(sent, "test");
  _productionData = Choose(sent, "production");
  InitializeModules();
  // Raised only if an earlier fetch had failed and the modules now stand, not if this ends in
  // maintenance mode.
  if (std::exchange(IsWithoutNetwork, false) && IsInitialized) HasBegunLate.Raise();
}
void NakamaInitializer::OnCanConnectChanged(bool canConnect) {
  if (!canConnect || IsDecided()) return;
  _testData = Choose({}, "test");
  _productionData = Choose({}, "production");
  InitializeModules();
}

// New values could change a level that is being played.
static bool IsOnMap() { return SceneManagement::IsCurrentSceneMap() && !SceneManagement::IsSceneChanging(); }

Routine NakamaInitializer::AskAgain() {
  constexpr float longest = 300;  // seconds between two questions
  auto remote = FireEventAndRemoteManager::Instance;
  // The pauses double from 5 to 10, 20, 40, 80 and 160 seconds and then stay at 300. The status is
  // read again after each wait, because the fetch may have succeeded in the meantime.
  for (float pause = 5; remote->Status() == FetchStatus::Failure; pause = std::min(2 * pause, longest)) {
    co_await Until([] { return IsOnMap() && InternetConnectionListener::IsOnline(); });
    if (remote->Status() == FetchStatus::Failure) co_await remote->FetchLaterAsync(&IsOnMap);
    if (remote->Status() == FetchStatus::Failure) co_await Seconds(pause);
  }
}

// --- the managers
static std::unique_ptr<GameServerClient> ClientFor(const char* name, const NakamaModuleData& data) {
  // An empty host stands for a server on this machine, which is started here and tells its own
  // address.
  auto address = data.host.empty() ? LocalGameServers::Instance->Start(name, data.serverKey) : data.Address();
  return std::make_unique<HttpGameServerClient>(address);
}

bool NakamaInitializer::MakeClient() try {
  // The function is asked at each call, so a change of IsTestUser() switches the server without a
  // new client.
  Client = std::make_unique<NakamaClientPair>(ClientFor("test", _testData), ClientFor("production", _productionData),
                                              [this] { return IsTestUser(); });
  // SessionProvider is made after the client, so it is looked up through this when a refusal
  // comes, not captured now.
  Client->SessionRefused.Add(this, [this](const std::string& token) { SessionProvider->ForgetSession(token); });
  return true;
} catch (const std::exception& error) {  // the device's storage is full, say
  Log::Warning("There is no game server: {0}", error.what());
  return false;
}

void NakamaInitializer::InitializeModules() {
  bool isSafe = ModuleData().host.empty() || ModuleData().Address().IsSafe();
  if (!isSafe) Log::Warning("The game server's address isn't safe: other machines need https.");
  // MakeClient stands last, so that neither a client nor a local server is made if the address is
  // refused or maintenance is announced.
  if (!isSafe || ModuleData().isMaintenance || !MakeClient()) {
    IsMaintenanceMode = true;
    Log::Info("MAINTENANCE MODE!");
    return;
  }
  if (useTestAccount) SessionProvider = std::make_unique<TestSessionProvider>(*Client, testEmail, testPassword);
  else SessionProvider = std::make_unique<NakamaSessionProvider>(*Client);
  // This one task is logged here and later awaited in InitializeAsync, so the start doesn't wait
  // for the sign-in.
  auto session = SessionProvider->PrepareSessionAsync();
  Log::Info("Initializing session... {0}", session.IsDone() ? "RanToCompletion" : "WaitingForActivation");
  // The order follows the references: TeamManager needs LeaderboardManager, and the socket's
  // handler gets plain pointers to the free play and team managers, which stay owned by the
  // members here.
  LeaderboardManager = std::make_unique<NakamaLeaderboardManager>(
      *Client, *SessionProvider, *UserRegionService, ModuleData().leaderboardEntryLimit, ModuleData().requestPeriod);
  PlayerDataManager = std::make_unique<NakamaPlayerDataManager>(*Client, *SessionProvider);
  TeamManager = std::make_unique<NakamaTeamManager>(*Client, ModuleData().teamCapacity, *SessionProvider,
                                                    *UserRegionService, *LeaderboardManager);
  FreePlayManager = std::make_unique<NakamaFreePlayManager>(*Client, *SessionProvider);
  std::vector<ISocketMessageListener*> listeners{FreePlayManager.get(), TeamManager.get()};
  SocketMessageHandler = std::make_unique<NakamaSocketMessageHandler>(*Client, *SessionProvider, listeners);
  ChampionsLeagueManager = std::make_unique<NakamaChampionsLeagueManager>(
      *Client, *SessionProvider, passingTime, [] { return ChampionData::LevelIndex.Get(); },
      [](int index) { ChampionData::LevelIndex = index; }, ChampionLevelPool(), TimeSpan::Seconds(10));
  // This says that the managers exist, not that the server has answered or that the player is
  // signed in.
  IsInitialized = true;
  InitializeAsync(session).Forget();
}

// The steps run one after another. The first catches its own errors, so the others are tried even
// if the sign-in failed.
Task<> NakamaInitializer::InitializeAsync(Task<GameServerSession> session) {
  co_await ClearIfAuthTokenIsInvalidAsync(session);
  co_await TeamManager->RefreshCurrentUserTeamAsync();
  co_await LeaderboardManager->UpdateLeaderboardsAsync();
  co_await LogNakamaData();
}

Task<> NakamaInitializer::ClearIfAuthTokenIsInvalidAsync(Task<GameServerSession> preparing) {
  try {
    auto session = co_await preparing;
    // The account itself isn't used: the call tests the token. On a 401 the client raises
    // SessionRefused, whose handler from MakeClient forgets the session, and the next
    // PrepareSessionAsync signs in anew.
    co_await Client->GetAccountAsync(session);
  } catch (const ApiResponseException&) {
    Log::Warning("Auth token invalid, will retry authentication...");
  } catch (const std::exception& error) {
    Log::Warning("Caught exception: {0}", error.what());
  }
}

// What helps support: no token, no key and no device id.
Task<> NakamaInitializer::LogNakamaData() {
  std::string report =
      Format("Nakama initialized. Test? {0}. Connected? {1}. HTTPS? {2}\n", IsTestUser(), true, ModuleData().IsHttps());
  report += Format("Display name (prefs): {0} UserId (prefs): {1}\n", NakamaSessionProvider::DisplayName(),
                   SessionProvider->CurrentUserId());
  try {
    auto session = co_await SessionProvider->PrepareSessionAsync();
    auto account = co_await Client->GetAccountAsync(session);
    report += Format("UserId: {0}. Username: {1}. Display name: {2}.\n", session.UserId, session.Username,
                     account.User.DisplayName);
    // The server's name and id replace the remembered ones that the report began with.
    NakamaSessionProvider::UpdatePrefs(account.User.DisplayName, session.UserId);
    auto team = NakamaTeamManager::CurrentUserTeam();
    report += team ? team->ToLogString() : "User is not in a team.";
  } catch (const std::exception& error) {
    Log::Warning("Nakama; Failed to fetch user and/or team data: {0}", error.what());
  }
  // Written even after an error, with the lines gathered until then.
  Log::Info("{0}", report);
}

Task<bool> NakamaInitializer::WaitInitializationAsync(int seconds) {
  // A second counts only while IsWithoutNetwork is false, as true adds 0. With 10 seconds and 30
  // spent without network, the wait can last about 40.
  for (int i = 0; i < seconds && !IsInitialized; i += !IsWithoutNetwork) co_await Seconds(1);
  co_return IsInitialized;
}
