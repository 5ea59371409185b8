#include "online/save/NakamaPlayerDataManager.h"

#include "online/backend/PlayersCollection.h"
#include "online/save/RestoredMap.h"

DESCRIBE(NakamaPlayerDataManager)

static constexpr auto key = "playerData";

ApiStorageObjectId NakamaPlayerDataManager::CreateReadStorageObjectId(std::string userId) {
  return {playersCollection, key, std::move(userId), ""};
}

Task<SavedText> NakamaPlayerDataManager::Load(GameServerSession session, std::shared_ptr<std::string> version) {
  std::vector<ApiStorageObjectId> wanted{CreateReadStorageObjectId(session.UserId)};
  auto found = co_await _client.ReadStorageObjectsAsync(session, wanted);
  if (found.empty()) co_return std::nullopt;
  *version = found[0].Version;
  co_return found[0].Value;
}

Task<NakamaPlayerDataManager::Kept> NakamaPlayerDataManager::Read(GameServerSession session) {
  Kept kept;
  auto version = std::make_shared<std::string>(kept.version);
  auto reading = ReadSaved<PlayerData>([this, session, version] { return Load(session, version); });
  kept.data = co_await reading;
  kept.version = *version;
  co_return kept;
}

Task<std::optional<PlayerData>> NakamaPlayerDataManager::LoadPlayerDataOnlineAsync() {
  auto session = co_await _sessionProvider.PrepareSessionAsync();
  auto kept = co_await Read(session);
  co_return kept.data;
}

// Another device may write between reading and writing: then all is compared anew.
Task<PlayerData> NakamaPlayerDataManager::SaveOrFailAsync(PlayerData local) {
  static constexpr int mostAttempts = 5;
  auto session = co_await _sessionProvider.PrepareSessionAsync();  // of one account: another may come meanwhile
  for (int attempt = 1;; ++attempt) {
    auto kept = co_await Read(session);
    auto chosen = local;
    if (kept.data) {
      auto& further = PlayerData::SelectUpToDate(local, *kept.data);
      chosen = further;
      chosen.UpdateFlags(local);
      chosen.UpdateFlags(*kept.data);
      bool isKnown = &further != &local && chosen.HasFlagsOf(*kept.data);
      if (isKnown) co_return chosen;
    }
    try {
      ApiStorageObject object;
      object.Collection = playersCollection;
      object.Key = key;
      object.Value = ToJson(chosen);
      object.Version = kept.version;
      std::vector<ApiStorageObject> objects{object};
      co_await _client.WriteStorageObjectsAsync(session, objects);
      co_return chosen;
    } catch (const ApiResponseException& error) {
      static constexpr int refused = 400;
      if (error.StatusCode != refused || attempt == mostAttempts) throw;
    }
  }
}

Task<PlayerData> NakamaPlayerDataManager::SavePlayerDataOnlineAsync(PlayerData local) {
  try {
    auto saved = co_await SaveOrFailAsync(local);
    co_return saved;
  } catch (const std::exception& error) {
    Log::Warning("Caught (SavePlayerDataOnlineAsync): ({0} : {1})", ReadableName(typeid(error)), error.what());
  }
  co_return local;
}

void NakamaPlayerDataManager::SavePlayerDataPrefs(const PlayerData& serverCopy) {
  auto own = PlayerData::LoadFromPrefs();
  if (&PlayerData::SelectUpToDate(own, serverCopy) == &own) return;
  serverCopy.SaveToPrefs();
  RestoredMap::Show();
}
