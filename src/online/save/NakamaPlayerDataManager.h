// What the game server keeps of the player. It never replaces a copy that is further: the server takes it only in place
// of the one that was compared.
#pragma once
#include "online/backend/ISessionProvider.h"
#include "online/backend/ServerValue.h"
#include "online/save/PlayerData.h"
#include "online/save/ReadSaved.h"

class NakamaPlayerDataManager : public Entity {
 public:
  NakamaPlayerDataManager(GameServerClient& client, ISessionProvider& sessions);

  Task<std::optional<PlayerData>> LoadPlayerDataOnlineAsync();  // none if there is none; fails if it can't be read

  // What the server holds then: this or a further one, with the flags of both. SavePlayerDataOnlineAsync never fails:
  // it answers with the local copy if nothing could be saved.
  Task<PlayerData> SavePlayerDataOnlineAsync() { return SavePlayerDataOnlineAsync(PlayerData::LoadFromPrefs()); }
  Task<PlayerData> SavePlayerDataOnlineAsync(PlayerData local);
  Task<PlayerData> SaveOrFailAsync(PlayerData local);

  // Takes the place of what this device has, if it is further. The map then shows it.
  void SavePlayerDataPrefs(const PlayerData& serverCopy);

  static ApiStorageObjectId CreateReadStorageObjectId(std::string userId);

 private:
  Task<SavedText> Load(GameServerSession session, std::shared_ptr<std::string> version);
  ISessionProvider& _sessionProvider;
  ServerValue there;
};
