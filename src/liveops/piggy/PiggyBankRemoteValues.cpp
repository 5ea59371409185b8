// What a server can say of the piggy bank: whether it is there, and what a star brings.
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "liveops/piggy/PiggyBankManager.h"

using Remote = FireEventAndRemoteManager;

// A value that can't be read ends as a warning and an empty result, so the multipliers in use
// stay.
static std::optional<StarMultipliers> FetchMultipliers() {
  try {
    return Remote::RemoteConfigGetValue<StarMultipliers>("PiggyStarMultipliers");
  } catch (const std::exception& error) {
    Log::Warning("Piggy Bank | The multipliers can't be read: {0}", error.what());
    return {};
  }
}

struct PiggyBankRemoteValues {
  static void Take() {
    auto remote = Remote::Instance;
    // Without a successful fetch both the switch and the multipliers keep their values.
    if (!remote || !remote->IsFetchSuccessful()) return;
    auto& piggy = *PiggyBankManager::Instance;
    // Only the word "false" switches the bank off; another text leaves it on.
    piggy.isSwitchedOn = !IsWord(Remote::RemoteConfigGetValue("IsPiggyAvailable"), "false");
    // Taken as a whole or not at all: a single multiplier of 0 rejects the set.
    if (auto fetched = FetchMultipliers(); fetched && fetched->IsUsable()) piggy.starMultipliers = *fetched;
  }
};
static auto fetched = Remote::OnFetchCompletedStatic.Always([](bool) { PiggyBankRemoteValues::Take(); });
