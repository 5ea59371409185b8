// For testers, in the developers' console: the player's progress as the game server gets it.
#include "engine/Storage.h"
#include "online/save/PlayerData.h"
#include "online/save/PlayerDataManager.h"

static std::string SnapshotText() { return ToJson(PlayerData::LoadFromPrefs()); }

void PlayerDataManager::PrintPlayerData() { Log::Info("{0}", SnapshotText()); }
void PlayerDataManager::WritePlayerData() { Files::Write("playerdata.json", SnapshotText()); }
void PlayerDataManager::PrintWhetherTextIsKept() {
  auto text = SnapshotText();
  auto read = PlayerData::Read(text);
  Log::Info("{0} ({1})", read && ToJson(*read) == text, text.size());
}
