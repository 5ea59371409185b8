#include "online/names/NewName.h"

#include "engine/Storage.h"
#include "online/backend/ISessionProvider.h"
#include "online/backend/NakamaInitializer.h"

static constexpr Stored<int> hasChangedOnce{"HasChangedNameOnce"};
static constexpr Stored<std::string> sentName{"nameBeingChanged"};  // until it is known to be his
static constexpr Stored<std::string> displayName{"nakama.displayName"};

Task<bool> NewName::Send(std::string name) {
  auto root = NakamaInitializer::Instance;
  if (!root || !root->IsInitialized) co_return false;
  bool isAccepted = co_await root->SessionProvider->UpdateDisplayNameAsync(name);
  co_return isAccepted;
}

Task<> NewName::TellOthers() { co_return; }

// --- changing it
// The server can have changed it although no answer came, or the game was killed. The next start hears of it.
static auto countChange = displayName.Changed().Always([](const std::string& name) {
  if (name.empty() || name != sentName.Get()) return;
  hasChangedOnce = 1;
  sentName.Delete();
});

bool NewName::HasBeenChanged() { return hasChangedOnce == 1; }

Task<bool> NewName::Change(std::string name) {
  sentName = name;
  bool isAccepted = co_await Send(name);
  co_return isAccepted;
}
