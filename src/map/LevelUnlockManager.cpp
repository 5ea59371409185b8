/*
 * Keeps two values, in memory and in storage: the record of how levels are released, and the last
 * level released so far. Both are read when first asked for, and a number below 1 marks them as
 * unread. After a successful fetch, OnFetchCompleted chooses between the remote record and the
 * stored one, UnlockLevels works out from the elapsed weeks what is due, and SetUnlockedLevel
 * stores the result. OnAwake has to run first, because it provides the default record and the
 * clock.
 */
#include "map/LevelUnlockManager.h"

#include "app/scenes/SceneSlots.h"
#include "engine/Storage.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "foundation/time/DateTimeSerializer.h"
#include "foundation/time/NetworkTimeManager.h"

DESCRIBE(LevelUnlockConfig, initialDateTime, initialLevelCount, maximumLevelCount, levelsPerWeek, disableNewLevelUnlock)
DESCRIBE(LevelUnlockManager, defaultConfig, config, unlockedLevel, UnlockedLevel, SetUnlockedLevel, ResetLevelUnlock,
         MaximumLevelCount, IsMaximumLevelReached, AreAllLevelsUnlocked, IsUnlockedLevelCompleted, CanUnlockNewLevels,
         GetLatestAvailableLevel, GetUnlockedLevelFor, LevelUnlockStart, PreviousUnlock, NextUnlock,
         UnlockConfigPlayerPrefs)

static const Table<LevelUnlockConfig> releasesOfBuild{"map/releases.json"};
static const Stored<int> storedLevel{"unlockedLevel"};
static const Stored<std::string> storedConfig{"levelUnlockConfig"};
static constexpr int levelsInRelease = 20;

DateTime LevelUnlockConfig::InitialDateTime() const {
  return DateTimeSerializer::DateAndTime::ParseDateTimeUtc(initialDateTime);
}
bool LevelUnlockConfig::IsValid() const {
  DateTime start;
  return initialLevelCount > 0 && LevelUnlockManager::TryParseDate(initialDateTime, start);
}

// --- the record in force
const LevelUnlockConfig& LevelUnlockManager::UnlockConfigPlayerPrefs() {
  // What was read is written back, so the default is stored on first use. From then on a valid
  // stored record wins over the default of a newer build.
  if (config.initialLevelCount < 1) {
    config = ReadConfig();
    storedConfig = ToJson(config);
  }
  return config;
}

LevelUnlockConfig LevelUnlockManager::ReadConfig() {
  // An empty text, one that can't be parsed and a record that isn't valid all lead to
  // defaultConfig.
  auto json = storedConfig.Get();
  if (json.empty()) return defaultConfig;
  try {
    auto stored = FromJson<LevelUnlockConfig>(json);
    if (stored.IsValid()) return stored;
  } catch (const std::exception& error) {
    Log::Warning("Custom Qel Error: {0}", error.what());
  }
  return defaultConfig;
}

void LevelUnlockManager::SetUnlockConfigPlayerPrefs(const LevelUnlockConfig& newConfig) {
  if (newConfig == config) return;
  config = newConfig;
  storedConfig = ToJson(config);
}

// Empty if the server has no such record, if it isn't valid or if reading it throws; the caller
// treats these alike.
std::optional<LevelUnlockConfig> LevelUnlockManager::UnlockConfigFirebase() {
  try {
    auto remote = FireEventAndRemoteManager::RemoteConfigGetValue<LevelUnlockConfig>("levelUnlockConfig");
    return remote && remote->IsValid() ? remote : std::nullopt;
  } catch (const std::exception& error) {
    Log::Info("The server's levelUnlockConfig can't be read: {0}", error.what());
    return {};
  }
}

bool LevelUnlockManager::TryParseDate(const std::string& text, DateTime& date) {
  try {
    date = DateTimeSerializer::DateAndTime::ParseDateTimeUtc(text);
    return true;
  } catch (const std::exception& error) {
    Log::Info("Failed to parse date: '{0}'. Details: {1}", text, error.what());
    date = DateTime::FromUnixSeconds(0);
    return false;
  }
}

// Deletes only what is stored. The values in memory stay in force.
void LevelUnlockManager::ResetLevelUnlock() {
  storedLevel.Delete();
  storedConfig.Delete();
}

// --- what is released
int LevelUnlockManager::UnlockedLevel() {
  if (unlockedLevel < 1) SetUnlockedLevel(storedLevel);
  return unlockedLevel;
}

void LevelUnlockManager::SetUnlockedLevel(int level) {
  // With a first release of 100 levels, nothing stored and 130 levels won, 100 is too low, so
  // GetUnlockedLevelFor(130) gives 140, the end of the release that holds level 130. This sets the
  // level even if it is lower than the current one; UnlockLevels compares before it calls.
  int released = std::max(level, UnlockConfigPlayerPrefs().initialLevelCount);
  int won = StaticPlayerPref::LastOpenedLevel();
  if (released < won) released = GetUnlockedLevelFor(won);
  unlockedLevel = released;
  storedLevel = released;
}

int LevelUnlockManager::GetUnlockedLevelFor(int level) {
  auto& releases = UnlockConfigPlayerPrefs();
  // Tries the ends of the releases: from 100 these are 100, 120, 140 and so on, below the maximum.
  // With a maximum of 150, level 145 matches none, as 160 is out of range, and is returned as it
  // is. So is a level before the first release's last 20.
  for (int last = releases.initialLevelCount; last < releases.maximumLevelCount; last += levelsInRelease)
    if (last >= level && last - levelsInRelease < level) return last;
  Log::Info("Failed to find unlocked level for {0}", level);
  return level;
}

void LevelUnlockManager::UnlockLevels() { UnlockLevels(UnlockConfigPlayerPrefs()); }
void LevelUnlockManager::UnlockLevels(const LevelUnlockConfig& releases) {
  if (releases.disableNewLevelUnlock) return;
  bool isTimeTrusted = NowProvider->IsUsingNetworkTime();
  // Without network time only the first release is due, whatever the device clock says. The
  // comparison below keeps a smaller number from taking back what has been released.
  int due = isTimeTrusted ? GetCurrentlyUnlockableLevel(releases) : releases.initialLevelCount;
  if (UnlockedLevel() < due) SetUnlockedLevel(due);
}

int LevelUnlockManager::GetCurrentlyUnlockableLevel(const LevelUnlockConfig& releases) const {
  // Before the start the count of weeks can be negative, and the first release still holds. After
  // 3 weeks and 5 days, 100 levels and 20 a week give 100 + 3 * 20 = 160. The sum is made in 64
  // bits, so that it can't overflow before the maximum caps it.
  std::int64_t weeks = std::max(0, GetElapsedWeekCount(releases.InitialDateTime(), NowProvider->UtcNow()));
  std::int64_t due = releases.initialLevelCount + weeks * releases.levelsPerWeek;
  return int(std::min<std::int64_t>(due, releases.maximumLevelCount));
}

bool LevelUnlockManager::IsUnlockedLevelCompleted() { return StaticPlayerPref::LastOpenedLevel() == UnlockedLevel(); }

bool LevelUnlockManager::CanUnlockNewLevels() {
  // True in the last second before a weekly release, or when the released level lags behind what
  // the clock allows.
  return NextUnlockRemainingTime() < TimeSpan::Seconds(1) || UnlockedLevel() < GetCurrentlyUnlockableLevel();
}

// --- weeks
int LevelUnlockManager::GetElapsedWeekCount(DateTime from, DateTime now) { return int((now - from).TotalDays() / 7); }

// Counts from the start in whole weeks: 17 days after it, the last release was on day 14.
DateTime LevelUnlockManager::PreviousUnlock() {
  auto start = LevelUnlockStart();
  return start + TimeSpan::Days(7.0 * GetElapsedWeekCount(start, NowProvider->UtcNow()));
}

// --- its life
void LevelUnlockManager::OnAwake() {
  // Has to come before IsUnlockedLevelCompleted, which reads the record and may store this
  // default.
  if (defaultConfig.initialLevelCount < 1) defaultConfig = *releasesOfBuild;
  NowProvider = NetworkTimeManager::Instance.Get();
  SceneSlots::LatestReleasedLevel.Add(this, [this] { return UnlockedLevel(); });
  // False means that the player was at the end already. Otherwise the optional stays empty until
  // they get there.
  if (IsUnlockedLevelCompleted()) IsUnlockedLevelCompletedInCurrentSession = false;
  PlayerPrefsManager::PlayerPrefsSetActions.Add(
      this, [this](PlayerPrefsEnums key, std::string, std::string, PlayerPrefsEntryType) {
        if (key == PlayerPrefsEnums::lastOpenedLevel) CheckThenUpdateUnlockedLevelCompletedInCurrentSession();
      });
}

void LevelUnlockManager::CheckThenUpdateUnlockedLevelCompletedInCurrentSession() {
  // The ! asks whether the optional is empty, not whether it holds false. A false from OnAwake
  // therefore stays, and only an empty one can become true.
  if (!IsUnlockedLevelCompletedInCurrentSession && IsUnlockedLevelCompleted())
    IsUnlockedLevelCompletedInCurrentSession = true;
}

void LevelUnlockManager::OnStart() {
  if (auto remote = FireEventAndRemoteManager::Instance)
    fetch = remote->ContinueAfterFetchCompleted.Add(this, &LevelUnlockManager::OnFetchCompleted);
}

void LevelUnlockManager::OnFetchCompleted(FetchStatus status) {
  // Only the first completed fetch is used, whether it succeeded or not.
  FireEventAndRemoteManager::Instance->ContinueAfterFetchCompleted.Remove(fetch);
  Log::Info("LevelUnlockManager:OnFetchCompleted status: {0}", NameOf(status));
  if (status != FetchStatus::Success) return;
  auto remote = UnlockConfigFirebase();
  if (!remote) return Log::Warning("Failed to parse remote level unlock config.");
  Log::Info("max level count: {0}, is new level unlock disabled: {1}", remote->maximumLevelCount,
            remote->disableNewLevelUnlock);
  auto stored = UnlockConfigPlayerPrefs();
  // A remote record with a lower maximum is passed over as a whole: with 500 stored and 400
  // remote, the stored one stays, its switch for new levels included. If they are equal, the
  // remote one is taken.
  auto& used = remote->maximumLevelCount < stored.maximumLevelCount ? stored : *remote;
  // The record is passed along because config still holds the former one until the next line.
  UnlockLevels(used);
  SetUnlockConfigPlayerPrefs(used);
}
