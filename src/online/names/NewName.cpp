#include "online/names/NewName.h"

#include "engine/Storage.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/endings/WinSteps.h"
#include "online/backend/ISessionProvider.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/ranking/NakamaLeaderboardManager.h"
#include "online/save/NakamaPlayerDataManager.h"
#include "online/save/PlayerDataManager.h"

static NakamaInitializer* Root() {
  auto root = NakamaInitializer::Instance;
  return root && root->IsInitialized ? &*root : nullptr;
}

Task<bool> NewName::Send(std::string name) {
  if (!Root()) co_return false;
  if (!NakamaSessionProvider::HasDisplayName()) playerDataRequiresUpdate = 1;  // a name brings a place in the rankings
  bool isAccepted = co_await Root()->SessionProvider->UpdateDisplayNameAsync(name);
  co_return isAccepted;
}

Task<> NewName::TellOthers() {
  auto& root = *Root();
  auto saved = co_await root.PlayerDataManager->SavePlayerDataOnlineAsync();
  co_await root.LeaderboardManager->SendScoreAsync(saved.lastOpenedLevel, saved.TotalStars());
  co_await root.LeaderboardManager->UpdateLeaderboardsAsync();
  PlayerDataManager::Instance->SavePlayerDataAll();
}

// --- changing it
static constexpr Stored<std::string> sentName{"nameBeingChanged"};  // until the account is known to have it

// The server may have changed the name although no answer came, or the game was killed. Then it counts as soon as the
// game hears of it.
static auto countChange = NakamaSessionProvider::DisplayNameChanged().Always([](const std::string& name) {
  if (name.empty() || name != sentName.Get()) return;
  sentName.Delete();
  StaticPlayerPref::SetHasChangedNameOnce(true);
  playerDataRequiresUpdate = 1;
});

// Another account may have its first change still to come. If not, the server knows.
static auto forgetChange = NakamaSessionProvider::AccountChanged.Always([] { Storage::Delete("HasChangedNameOnce"); });

Task<bool> NewName::CanBeChanged() {
  if (StaticPlayerPref::HasChangedNameOnce()) co_return false;
  if (!Root()) throw std::runtime_error("there is no game server");
  if (!sentName.Get().empty()) co_await Root()->SessionProvider->RefreshDisplayNameAsync();
  auto saved = co_await Root()->PlayerDataManager->LoadPlayerDataOnlineAsync();
  if (saved && saved->hasChangedName) StaticPlayerPref::SetHasChangedNameOnce(true);
  co_return !StaticPlayerPref::HasChangedNameOnce();
}

Task<bool> NewName::Change(std::string name) {
  if (!Root() || StaticPlayerPref::HasChangedNameOnce()) co_return false;  // an earlier try may have come through late
  sentName = name;
  bool isAccepted = co_await Send(name);
  co_await Root()->PlayerDataManager->SavePlayerDataOnlineAsync();
  co_return isAccepted;
}
