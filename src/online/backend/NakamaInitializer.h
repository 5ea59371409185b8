// The root of all that players share. Once remote values have come it decides for this run whether the game may talk to
// its server: while that rests, players have levels only. Else it makes the managers, in their order, and everybody
// reaches them here. Without a network at the start this begins as soon as there is one.
#pragma once
#include "engine/Component.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "online/backend/NakamaClientPair.h"
#include "online/backend/NakamaModuleData.h"
#include "online/backend/UserRegionService.h"

class ISessionProvider;
class NakamaChampionsLeagueManager;
class NakamaLeaderboardManager;
class NakamaPlayerDataManager;
class NakamaTeamManager;
class NakamaFreePlayManager;
class NakamaTeamTournamentManager;
class NakamaSocketMessageHandler;

// Use of one that isn't there is an error like any other: it ends who tried, with a line in the log.
template <class T> struct OnlineManager : std::unique_ptr<T> {
  using std::unique_ptr<T>::unique_ptr;
  using std::unique_ptr<T>::operator=;
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!*this) ThrowGone(typeid(T));
    return *this->get();
  }
};

enum class NakamaRequirement { RemoteConfig, InternetConnection };  // what it waits for

class NakamaInitializer : public LastingSingleton<NakamaInitializer> {
 public:
  NakamaInitializer();
  ~NakamaInitializer() override;

  // --- there once IsInitialized, and for the rest of the run; each may use those above it
  OnlineManager<NakamaClientPair> Client;
  OnlineManager<IUserRegionService> UserRegionService;  // from the beginning
  OnlineManager<ISessionProvider> SessionProvider;
  OnlineManager<NakamaLeaderboardManager> LeaderboardManager;
  OnlineManager<NakamaPlayerDataManager> PlayerDataManager;
  OnlineManager<NakamaTeamManager> TeamManager;
  OnlineManager<NakamaFreePlayManager> FreePlayManager;  // lives for team mates
  OnlineManager<NakamaSocketMessageHandler> SocketMessageHandler;
  OnlineManager<NakamaChampionsLeagueManager> ChampionsLeagueManager;
  OnlineManager<NakamaTeamTournamentManager> TeamTournamentManager;  // only testers make it

  bool IsInitialized = false, IsMaintenanceMode = false;  // neither yet: it still waits
  bool IsDecided() const { return IsInitialized || IsMaintenanceMode; }
  bool IsWithoutNetwork = false;       // remote values couldn't be had: they are asked for again
  static inline Event<> HasBegunLate;  // after that
  bool IsPlayerOnline() const;
  bool IsTestUser() const { return _isTestUser; }  // he has a server of his own
  void SetIsTestUser(bool isTestUser) { _isTestUser = isTestUser; }
  const NakamaModuleData& ModuleData() const { return IsTestUser() ? _testData : _productionData; }

  // Whether it is ready after so long. Time without a network at the start doesn't count.
  Task<bool> WaitInitializationAsync(int seconds);

 private:
  void OnAwake() override;
  void OnStart() override;
  void OnFirebaseFetchCompleted(FetchStatus status);
  Routine AskAgain();
  void OnCanConnectChanged(bool canConnect);
  bool MakeClient();  // false if there can't be one
  void InitializeModules();
  Task<> InitializeAsync(Task<GameServerSession> session);
  Task<> ClearIfAuthTokenIsInvalidAsync(Task<GameServerSession> preparing);
  Task<> LogNakamaData();

  NakamaRequirement requirement = NakamaRequirement::RemoteConfig;
  bool useTestAccount = false;
  std::string testEmail, testPassword;
  NakamaModuleData _testData, _productionData;
  bool _isTestUser = false;
  Running asking;
};
