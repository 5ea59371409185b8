/*
 * Keeps the player's data under one key on the game server and brings it back to the device.
 * Saving reads the server's copy, picks the further one, joins the flags and replaces what was
 * read, starting over if the replacement is refused. SavePlayerDataPrefs goes the other way and
 * writes a server copy to the device.
 */
#include "online/save/NakamaPlayerDataManager.h"

#include "online/backend/PlayersCollection.h"
#include "online/save/RestoredMap.h"

DESCRIBE(NakamaPlayerDataManager)

static constexpr auto key = "playerData";

ApiStorageObjectId NakamaPlayerDataManager::CreateReadStorageObjectId(std::string userId) {
  return {playersCollection, key, std::move(userId), ""};
}

NakamaPlayerDataManager::NakamaPlayerDataManager(GameServerClient& client, ISessionProvider& sessions)
    : _sessionProvider(sessions), there(client, playersCollection, key) {}

// The version leaves through the shared string, because ReadSaved hands back only the parsed data.
Task<SavedText> NakamaPlayerDataManager::Load(GameServerSession session, std::shared_ptr<std::string> version) {
  auto copy = co_await there.Read(session);
  *version = copy.Version;
  co_return copy.Text;
}

Task<std::optional<PlayerData>> NakamaPlayerDataManager::LoadPlayerDataOnlineAsync() {
  auto session = co_await _sessionProvider.PrepareSessionAsync();
  auto version = std::make_shared<std::string>();
  auto reading = ReadSaved<PlayerData>([this, session, version] { return Load(session, version); });
  co_return co_await reading;
}

Task<PlayerData> NakamaPlayerDataManager::SaveOrFailAsync(PlayerData local) {
  auto session = co_await _sessionProvider.PrepareSessionAsync();  // of one account: another may come meanwhile
  auto version = std::make_shared<std::string>();
  // Each round reads again, so the version passed to Replace belongs to the copy just compared.
  for (ServerValue::Tries tries;; tries.Next()) {
    auto reading = ReadSaved<PlayerData>([this, session, version] { return Load(session, version); });
    auto kept = co_await reading;
    auto chosen = local;
    if (kept) {
      auto& further = PlayerData::SelectUpToDate(local, *kept);
      // SelectUpToDate returns a reference to one of its arguments. The flags go into a copy, so
      // local stays unchanged for another round.
      chosen = further;
      chosen.UpdateFlags(local);
      chosen.UpdateFlags(*kept);
      bool isKnown = &further != &local && chosen.HasFlagsOf(*kept);
      if (isKnown) co_return chosen;
    }
    auto stored = co_await there.Replace(session, *version, ToJson(chosen));
    if (stored) co_return chosen;
  }
}

Task<PlayerData> NakamaPlayerDataManager::SavePlayerDataOnlineAsync(PlayerData local) {
  try {
    // Passed as a copy, not moved, so that local is still whole to be returned after a failure.
    auto saved = co_await SaveOrFailAsync(local);
    co_return saved;
  } catch (const std::exception& error) {
    Log::Warning("Caught (SavePlayerDataOnlineAsync): ({0} : {1})", ReadableName(typeid(error)), error.what());
  }
  co_return local;
}

void NakamaPlayerDataManager::SavePlayerDataPrefs(const PlayerData& serverCopy) {
  auto own = PlayerData::LoadFromPrefs();
  // Comparing addresses tells which copy was chosen. If it is the device's own, nothing is written
  // and the map stays.
  if (&PlayerData::SelectUpToDate(own, serverCopy) == &own) return;
  serverCopy.SaveToPrefs();
  RestoredMap::Show();
}
