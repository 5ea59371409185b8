// Releases the levels of the map week by week. Only the network's time counts: a device clock that was set ahead
// releases nothing, and what has been released stays.
#pragma once
#include "engine/Component.h"
#include "foundation/time/IDateTimeNowProvider.h"
#include "map/LevelUnlockConfig.h"

enum class FetchStatus;

class LevelUnlockManager : public LastingSingleton<LevelUnlockManager> {
 public:
  static int GetLatestAvailableLevel() { return Instance->UnlockedLevel(); }
  int UnlockedLevel();
  void SetUnlockedLevel(int level);  // at least the first release, and never less than the player has won
  void UnlockLevels();               // those that are due
  void UnlockLevels(const LevelUnlockConfig& config);

  int MaximumLevelCount() { return UnlockConfigPlayerPrefs().maximumLevelCount; }
  bool IsMaximumLevelReached() { return UnlockedLevel() >= MaximumLevelCount(); }
  bool AreAllLevelsUnlocked() { return UnlockConfigPlayerPrefs().disableNewLevelUnlock || IsMaximumLevelReached(); }
  bool IsUnlockedLevelCompleted();  // the player has won the last one that is released
  bool CanUnlockNewLevels();
  int GetCurrentlyUnlockableLevel() { return GetCurrentlyUnlockableLevel(UnlockConfigPlayerPrefs()); }
  int GetCurrentlyUnlockableLevel(const LevelUnlockConfig& config) const;
  int GetUnlockedLevelFor(int level);  // with which release it came

  DateTime LevelUnlockStart() { return UnlockConfigPlayerPrefs().InitialDateTime(); }
  DateTime PreviousUnlock();
  DateTime NextUnlock() { return PreviousUnlock() + TimeSpan::Days(7); }
  TimeSpan NextUnlockRemainingTime() { return NextUnlock() - NowProvider->UtcNow(); }
  static int GetElapsedWeekCount(DateTime from, DateTime now);  // whole ones; below zero only from a week before on

  // The record in force. It is stored, so that an offline player keeps it.
  const LevelUnlockConfig& UnlockConfigPlayerPrefs();
  void SetUnlockConfigPlayerPrefs(const LevelUnlockConfig& config);
  static std::optional<LevelUnlockConfig> UnlockConfigFirebase();
  void ResetLevelUnlock();
  static bool TryParseDate(const std::string& text, DateTime& date);  // or says why not, and gives 1 January 1970

  // Whether the player came to the end of what is released in this session; false: had been there before it.
  std::optional<bool> IsUnlockedLevelCompletedInCurrentSession;
  void CheckThenUpdateUnlockedLevelCompletedInCurrentSession();
  bool isNewLevelsShownOnce = false;  // in this session the player has heard what comes after the last level

  LevelUnlockConfig defaultConfig;  // of this build: content/map/releases.json, unless a scene says another
  IDateTimeNowProvider* NowProvider = nullptr;

 private:
  void OnAwake() override;
  void OnStart() override;
  void OnFetchCompleted(FetchStatus status);
  LevelUnlockConfig ReadConfig();

  LevelUnlockConfig config;  // without levels until it is read
  int unlockedLevel = 0;     // likewise
  Connection fetch;
};
