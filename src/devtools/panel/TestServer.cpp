// Testers have a game server of their own. Another server is another account: whoever keeps something of the account
// hears of it as at signing in.
#include "devtools/panel/TestManager.h"
#include "devtools/server/NakamaTester.h"
#include "engine/ReadNumber.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/backend/NakamaSocketMessageHandler.h"
#include "online/league/ChampionData.h"
#include "online/teams/AccountNote.h"
#include "online/teams/NakamaTeamManager.h"

// Stages of the league that are won there count for nobody here: the account's own wait until it is back.
static AccountNote StagesOf(const std::string& userId) { return {"stagesBeforeTests", userId}; }
static void NoteStages() {
  auto account = ChampionData::AccountOfStages.Get();  // is known also when the game has started without a network
  StagesOf(account.empty() ? NakamaSessionProvider::UserId() : account).Set(std::to_string(ChampionData::LevelIndex));
}
static auto back = NakamaSessionProvider::AccountChanged.Always([] {
  auto account = NakamaSessionProvider::UserId();
  auto stages = ReadNumber<int>(StagesOf(account).Get());
  if (!stages) return;
  ChampionData::LevelIndex = *stages;
  ChampionData::AccountOfStages = account;
  StagesOf(account).Delete();
});

static std::optional<Task<>> lastChange;

static Task<> Change(bool isTestUser) try {
  auto& root = *NakamaInitializer::Instance;
  auto name = NakamaSessionProvider::DisplayName();
  root.SessionProvider->ClearSession();
  co_await root.SocketMessageHandler->DisconnectTeamChannelAsync();
  auto session = co_await root.SessionProvider->PrepareSessionAsync();
  bool isNameless = isTestUser && root.IsTestUser() && !NakamaSessionProvider::HasDisplayName();
  if (isNameless && !name.empty()) co_await root.SessionProvider->UpdateDisplayNameAsync(name);
  co_await root.TeamManager->RefreshCurrentUserTeamAsync();
} catch (const std::exception& error) {  // another change has come, say, or there is no network
  Log::Warning("Tester | the game server: {0}", error.what());
}

Task<> TestManager::RefreshNakama(bool isTestUser) {
  auto root = NakamaInitializer::Instance;
  if (!root || root->IsTestUser() == isTestUser) return ServerChange();
  if (isTestUser) NoteStages();
  else NakamaTester::EndLogin();
  root->SetIsTestUser(isTestUser);
  if (root->IsInitialized) lastChange = Change(isTestUser);
  return ServerChange();
}
Task<> TestManager::ServerChange() {
  if (lastChange) return *lastChange;
  Task<> none;
  none.Finish();
  return none;
}
