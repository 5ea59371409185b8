// How far the player has come in the champions league, and what follows from that. Its stages are levels that he knows,
// in an order of his own.
#pragma once
#include "engine/DateTime.h"
#include "engine/Service.h"
#include "engine/Storage.h"
#include "online/league/ChampionsLeagueConfig.h"

struct ChampionSlotData {  // a row of the league's boards
  std::string Name;
  int Stage = 0;   // how many he has won
  std::string ID;  // the player's
};

// What is known only while the game runs.
struct ChampionSession : Entity {
  static inline Service<ChampionSession> Instance;
  std::optional<ChampionsLeagueConfig> Config;  // none: the build's own levels count
  std::string ConfigFilename = "NOT_INITIALIZED";
  bool IsCompleted = false;      // a round has ended
  bool HasInvited = false;       // the player has been asked to join
  bool HasSaidItIsOver = false;  // to who plays there: new levels have come
  int LevelSceneNumber = 0;
};

class ChampionData {
 public:
  static constexpr Stored<int> LevelIndex{"championProgress", -1};            // stages won; -1: he hasn't joined
  static constexpr Stored<int> LevelIndexLocal{"championProgressLocal", -1};  // see BackupProgress

  static constexpr Stored<std::string> AccountOfStages{"championProgressAccount"};  // that has won them; "": not known

  static bool HasProgress() { return LevelIndex >= 0; }  // the player has joined
  static int Progress() { return LevelIndex + 1; }       // the next stage, as players count them
  static int CompletedLevelIndex() { return std::max(LevelIndex - 1, 0); }
  static int CompletedLevel();
  static int CurrentLevel();      // the next stage's; -1 if there is none
  static int LevelSceneNumber();  // the level of the stage that is played, also when that has been won
  static void SetLevelSceneNumber(int level);

  static bool IsChampionsLeagueAvailable();  // there is a game server, and the last released level is won
  static TimeSpan RemainingTime();           // until the round ends
  static bool& IsCompletedInCurrentSession() { return ChampionSession::Instance->IsCompleted; }

  static std::optional<ChampionsLeagueConfig>& Config() { return ChampionSession::Instance->Config; }
  static std::string& ConfigFilename() { return ChampionSession::Instance->ConfigFilename; }
  static bool TakeConfig(const std::string& json, const std::string& name);  // false if it can't be used

  // While the account of somebody else is in use, the device's own stages wait, also if there are none.
  static void BackupProgress();
  static void RestoreProgress();  // nothing changes without a backup

  // --- for testers
  static std::vector<ChampionSlotData> GetDataForTest();
  static bool IsExisted(std::string key) { return Storage::Exists(key); }
  static int ReadInt(std::string key) { return Storage::Get(key, 0); }
  static void SaveInt(std::string key, int value) { Storage::Set(key, value); }
  static std::string ReadString(std::string key) { return Storage::Get(key, ""); }
  static void SaveString(std::string key, std::string value) { Storage::Set(key, std::move(value)); }
  static void Delete(std::string key) { Storage::Delete(key); }
  static void SaveTime(std::string key, DateTime utc) { SaveString(std::move(key), std::to_string(utc.UnixSeconds())); }
};
