/*
 * Derives the player's league progress from one stored number, the stages won, and turns it into
 * levels through the manager's shuffled pool. That manager can be missing, so the lookups have an
 * answer without it. A change of account swaps the number with a backup on the device, and a
 * downloaded configuration is put into the session, where the level pool reads it.
 */
#include "online/league/ChampionData.h"

#include "foundation/remote/RemoteDownloads.h"
#include "foundation/time/Clock.h"
#include "map/LevelUnlockManager.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/league/NakamaChampionsLeagueManager.h"
#include "platform/social/FacebookLogin.h"

DESCRIBE(ChampionSession, IsCompleted, HasInvited, ConfigFilename)
DESCRIBE(ChampionData, HasProgress, Progress, CompletedLevelIndex, CompletedLevel, CurrentLevel, LevelSceneNumber,
         IsChampionsLeagueAvailable, BackupProgress, RestoreProgress, IsExisted, ReadInt, SaveInt, ReadString,
         SaveString, Delete)

static NakamaChampionsLeagueManager* Manager() {
  auto root = NakamaInitializer::Instance;
  return root ? root->ChampionsLeagueManager.get() : nullptr;
}

// --- levels
int ChampionData::CompletedLevel() { return Manager() ? Manager()->GetPoolLevel(CompletedLevelIndex()) : -1; }
int ChampionData::CurrentLevel() { return HasProgress() && Manager() ? Manager()->GetPoolLevel(LevelIndex) : -1; }

int ChampionData::LevelSceneNumber() {
  int& level = ChampionSession::Instance->LevelSceneNumber;
  // Zero and -1 both count as no level, so a failed lookup is tried again at the next call. A
  // level once found stays when its stage is won, until SetLevelSceneNumber replaces it.
  if (level <= 0) level = CurrentLevel();
  return level;
}
void ChampionData::SetLevelSceneNumber(int level) { ChampionSession::Instance->LevelSceneNumber = level; }

// --- the league
bool ChampionData::IsChampionsLeagueAvailable() {
  return Manager() && LevelUnlockManager::Instance && LevelUnlockManager::Instance->IsUnlockedLevelCompleted();
}

TimeSpan ChampionData::RemainingTime() {
  if (!Manager()) return DateTime::Max() - DateTime();
  return std::max(TimeSpan(), Manager()->ChampionsLeagueEndTime - Clock::NetworkUtcNow());
}

bool ChampionData::TakeConfig(const std::string& json, const std::string& name) try {
  // If reading throws, nothing has been assigned yet: the earlier configuration and its name stay
  // in place.
  Config() = FromJson<ChampionsLeagueConfig>(json);
  ConfigFilename() = name.empty() ? "FAILED_TO_PARSE" : name;
  return true;
} catch (const std::exception& error) {
  Log::Warning("The champions league's configuration can't be used: {0}", error.what());
  return false;
}
static auto loaded = ChampionsLeagueFile::Loaded.Always(
    [](std::string json, std::string name) { return ChampionData::TakeConfig(json, name); });

// --- other accounts. Who signs in may have played on another device.
static auto follow = NakamaSessionProvider::AccountChanged.Always([] {
  // An existing backup is kept, or going from one account to another would overwrite the device's
  // own stages with those of the first account.
  if (!FacebookLogin::Instance->IsLoggedIn()) ChampionData::RestoreProgress();
  else if (!ChampionData::LevelIndexLocal.Exists()) ChampionData::BackupProgress();
});
void ChampionData::BackupProgress() { LevelIndexLocal = LevelIndex; }
void ChampionData::RestoreProgress() {
  if (!LevelIndexLocal.Exists()) return;
  LevelIndex = LevelIndexLocal;
  // With no account named, TakeScore takes these stages for the player's own, and only a higher
  // score from the server replaces them.
  AccountOfStages = "";
  LevelIndexLocal.Delete();
}

// --- for testers
std::vector<ChampionSlotData> ChampionData::GetDataForTest() {
  std::vector<ChampionSlotData> rows;
  for (auto* name : {"Ada", "Ben",  "Cleo", "Dan",  "Ella", "Finn", "Gus",   "Hana", "Ivo", "June",
                     "Kai", "Lena", "Milo", "Nora", "Otto", "Pia",  "Quinn", "Rosa", "Sam", "Tess"})
    rows.push_back({name, Random::Range(1, 2000), std::to_string(rows.size())});
  return rows;
}
