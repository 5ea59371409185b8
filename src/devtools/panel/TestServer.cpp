// Testers have a game server of their own. Another server is another account: whoever keeps something of the account
// hears of it as at signing in. The league's stages stay behind, or tools would win places among real players.
#include "devtools/panel/TestManager.h"
#include "devtools/server/NakamaTester.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/league/ChampionData.h"
#include "online/teams/NakamaSocketMessageHandler.h"
#include "online/teams/NakamaTeamManager.h"

// --- the league
static constexpr Stored<int> ownStages{"testers.ownStages", -1}, ownBackup{"testers.ownStagesLocal", -1};
static constexpr Stored<std::string> ownAccount{"testers.ownStagesAccount"};

template <class T> static void Copy(const Stored<T>& from, const Stored<T>& to) {
  if (from.Exists()) to = from.Get();
  else to.Delete();
}
static void KeepStages() {
  Copy(ChampionData::LevelIndex, ownStages);
  Copy(ChampionData::LevelIndexLocal, ownBackup);
  Copy(ChampionData::AccountOfStages, ownAccount);
}
static void PutBackStages() {
  ChampionData::LevelIndex = ownStages.Get();
  Copy(ownBackup, ChampionData::LevelIndexLocal);
  Copy(ownAccount, ChampionData::AccountOfStages);
}

// --- the server
static std::optional<Task<>> lastChange;

static Task<> Change(bool isTestUser) try {
  auto& root = *NakamaInitializer::Instance;
  auto name = NakamaSessionProvider::DisplayName(), left = NakamaSessionProvider::UserId();
  root.SessionProvider->ClearSession();
  co_await root.SocketMessageHandler->DisconnectTeamChannelAsync();
  auto session = co_await root.SessionProvider->PrepareSessionAsync();
  bool isLateAnswer = !root.IsTestUser() && ChampionData::AccountOfStages.Get() == left;
  if (isLateAnswer) PutBackStages();
  bool isNameless = isTestUser && root.IsTestUser() && !NakamaSessionProvider::HasDisplayName();
  if (isNameless && !name.empty()) co_await root.SessionProvider->UpdateDisplayNameAsync(name);
  co_await root.TeamManager->RefreshCurrentUserTeamAsync();
} catch (const std::exception& error) {  // another change has come, say, or there is no network
  Log::Warning("Tester | the game server: {0}", error.what());
}

Task<> TestManager::RefreshNakama(bool isTestUser) {
  auto root = NakamaInitializer::Instance;
  if (!root || root->IsTestUser() == isTestUser) return ServerChange();
  if (isTestUser) KeepStages();
  else {
    PutBackStages();
    NakamaTester::EndLogin();
  }
  root->SetIsTestUser(isTestUser);
  if (root->IsInitialized) lastChange = Change(isTestUser);
  else Storage::Delete("nakama.session");
  return ServerChange();
}
Task<> TestManager::ServerChange() {
  if (lastChange) return *lastChange;
  Task<> none;
  none.Finish();
  return none;
}

// Also when levels that a tool has won come with a copy of the player's progress: the real rankings aren't for them.
static auto follow = Stored<int>("testButtons").Changed().Always([](int) {
  TestManager::RefreshNakama(StaticPlayerPref::IsTestUser()).Forget();
});
