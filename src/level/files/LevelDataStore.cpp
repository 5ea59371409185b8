/*
 * Downloads the levels ahead of the player and reports how far it has come. OnEnabled waits for
 * the remote fetch, whose end starts DownloadBundlesAsync; BringNextLevels then updates the
 * catalogues and starts the download, and FollowProgress turns its state into progress. Beside
 * this, EndWhenSilent watches lastNews and gives up after a silence. Both ways end in Complete, so
 * one download can report twice: as failed when the wait runs out, and later with its own result.
 * The download after a win leaves this state alone.
 */
#include "level/files/LevelDataStore.h"

#include "analytics/LevelAnalytics.h"
#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneSlots.h"
#include "engine/Scenes.h"
#include "engine/Storage.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/common/VersionChangeDetector.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/files/CustomUrlEvaluator.h"
#include "level/files/LevelRange.h"
#include "level/minigames/MiniGameData.h"

DESCRIBE(LevelDataStore, currentProgress, progressState, isBundleDownloadComplete, DownloadBundlesAsync,
         ForceDownloadBundlesAsync, IsBundleDownloadComplete, CurrentProgress, ProgressState, GetLevelAvailability,
         ClearCache)

void LevelDataStore::OnEnabled() {
  // What another version stored is thrown away here, before the first download can begin.
  if (VersionChangeDetector::IsVersionChanged()) {
    for (auto& file : Files::List("AppData")) Files::Delete("AppData/" + file);
    ClearCache();
  }
  PlayerPrefsManager::PlayerPrefsSetActions.Add(this,
                                                [this](PlayerPrefsEnums key, auto&&...) { OnPlayerPrefsSet(key); });
  SceneSlots::IsMapPageOnDevice.Add(this, [](int page) {
    return GetAssetAvailability(Format("Map{0}", page)) == AssetAvailability::LocallyAvailable;
  });
  SceneSlots::LevelDownloadProgress.Add(this, [this] { return currentProgress; });
  SceneSlots::DownloadLevels.Add(this, [this] {
    if (isBundleDownloadComplete) DownloadBundlesAsync().Forget();  // else the one after the fetch is still to come
  });

  Log::Info("Level data store waiting for firebase...");
  SetCurrentProgress(0.1f);
  // The watch starts before the fetch has answered, so a fetch that never ends can't hold the
  // player up for good.
  BeginWaiting();
  fetch = FireEventAndRemoteManager::Instance->ContinueAfterFetchCompleted.Add(
      this, &LevelDataStore::OnContinueAfterFetchCompleted);
}

void LevelDataStore::OnContinueAfterFetchCompleted(FetchStatus status) {
  SetCurrentProgress(0.2f);
  Log::Info("OnContinueAfterFetchCompleted -> {0}", status);
  // Only the first fetch starts a download from here; later ones find no handler. The status is
  // just logged, so a failed fetch leads to an attempt too.
  FireEventAndRemoteManager::Instance->ContinueAfterFetchCompleted.Remove(fetch);
  DownloadBundlesAsync().Forget();
}

// --- a download of the coming levels, with its progress
Task<> LevelDataStore::DownloadBundlesAsync() {
  // Does nothing if the watch from OnEnabled or ForceDownloadBundlesAsync still runs. A later
  // download, such as one the map asks for, gets a new one.
  BeginWaiting();
  SetProgressState(ProgressState::Checking);
  SetCurrentProgress(0.3f);
  bool isSuccessful = false;
  try {
    isSuccessful = co_await BringNextLevels();
  } catch (const std::exception& e) {
    Log::Warning("bundle download: {0}", e.what());
  }
  // Stands after the try block so that it is reached on success, on a plain false and on an
  // exception, which leaves isSuccessful as it was set: false.
  Complete(isSuccessful);
}

static std::string Joined(const std::vector<std::string>& names) {
  std::string all;
  for (auto& name : names) all += (all.empty() ? "" : ", ") + name;
  return all;
}

// Gives false when there is no connection or no remote path. Other failures come out as
// exceptions, which DownloadBundlesAsync catches. True means that the download's Done was awaited
// without one.
Task<bool> LevelDataStore::BringNextLevels() {
  if (!InternetConnectionListener::IsOnline()) {
    Log::Warning("No internet connection.");
    co_return false;
  }
  if (!CustomUrlEvaluator::Instance->IsRemotePathAvailable()) {
    Log::Warning("Failed to get remote path.");
    co_return false;
  }
  // The catalogues come before the download, so that it can go by the updated ones.
  auto old = co_await ContentDelivery::Instance->CheckForCatalogUpdates();
  SetCurrentProgress(0.4f);
  if (!old.empty()) {
    Log::Info("Updated catalogs: {0}", Joined(old));
    auto updated = co_await ContentDelivery::Instance->UpdateCatalogs(old);
    Log::Info("Locator IDs: {0}", Joined(updated));
  }
  SetCurrentProgress(0.5f);
  SetProgressState(ProgressState::Updating);
  auto download = DownloadNextLevelsByBundle();
  auto progress = Run(FollowProgress(download));
  co_await download->Done;
  progress.Stop();
  co_return true;
}

// Runs beside the download and spreads its share over what is left of the bar: from a start of
// 0.5, a download that is half done shows 0.75.
Routine LevelDataStore::FollowProgress(Download download) {
  float start = currentProgress, completed = 0;
  while (!download->Done.IsDone()) {
    // Only growth counts as news. When the share stands still, lastNews grows old and
    // EndWhenSilent ends the wait, though the download itself goes on.
    if (std::exchange(completed, download->Completed) < download->Completed) lastNews = Time::Now();
    SetCurrentProgress(Mix(start, 1.0f, download->Completed));
    co_await EndOfFrame();
  }
}

// Servers may take the call and never answer. What is on the device is enough to play.
void LevelDataStore::BeginWaiting() {
  // One watch serves all who wait. A second call leaves lastNews alone, so it doesn't lengthen a
  // wait that has begun.
  if (waiting.IsRunning()) return;
  lastNews = Time::Now();
  waiting = Run(EndWhenSilent());
}
Routine LevelDataStore::EndWhenSilent() {
  constexpr double patience = 10;
  while (Time::Now() - lastNews < patience) {
    auto remote = FireEventAndRemoteManager::Instance;
    // As long as IsPlayerAwaited holds, the clock is set anew in each frame; the 10 seconds count
    // from the last such frame.
    if (remote && remote->IsPlayerAwaited()) lastNews = Time::Now();
    co_await NextFrame();
  }
  Log::Warning("The servers are silent: the game goes on with what it has.");
  Complete(false);
}

// The end of each wait, good or bad; progress goes to 1 either way. The flag is set before the
// events are raised, so listeners already find the store complete. Stopping the watch also tells
// ForceDownloadBundlesAsync that the wait is over.
void LevelDataStore::Complete(bool isSuccessful) {
  waiting.Stop();
  Log::Info("<b>Bundle download complete (t={0}). Successful? {1}</b>", Time::Real(), isSuccessful);
  isBundleDownloadComplete = true;
  SetCurrentProgress(1);
  SetProgressState(ProgressState::Preparing);
  LevelAnalytics::FetchLevelModifierData.Raise(StaticPlayerPref::CurrentLevel(), 5);
  LevelDownloadComplete.Raise({isSuccessful});
  SceneSlots::LevelDownloadComplete.Raise(isSuccessful);
}

void LevelDataStore::SetCurrentProgress(float progress) {
  // Spares listeners the tiny steps of single frames. The distance is taken from the last value
  // reported, so small steps add up: after 0.5, 0.505 is dropped but 0.512 is raised. Progress may
  // also fall, as when a new download sets 0.3 after a finished one.
  if (std::abs(progress - currentProgress) < 0.01f) return;
  currentProgress = std::clamp(progress, 0.0f, 1.0f);
  ProgressUpdated.Raise(currentProgress);
}
void LevelDataStore::SetProgressState(::ProgressState state) {
  progressState = state;
  ProgressStateChanged.Raise(state);
}

Task<> LevelDataStore::ForceDownloadBundlesAsync() {
  if (!InternetConnectionListener::IsOnline()) {
    Log::Warning("Network not reachable.");
    Complete(false);
    co_return;
  }
  BeginWaiting();
  auto remote = FireEventAndRemoteManager::Instance;
  // Fetches again only if the last fetch failed. The watch runs meanwhile and may call Complete
  // before this returns, hence the check that follows.
  if (remote->Status() == FetchStatus::Failure) co_await remote->FetchDataAsync();
  if (!waiting.IsRunning()) co_return;  // the player has been told that nothing comes, and may be in a level
  // Comes before the download, because Complete raises its events before the await below returns.
  SceneManagement::Instance->RegisterLevelDownloadHandler(true);
  co_await DownloadBundlesAsync();
}

// --- after a new level was won: silently
void LevelDataStore::OnPlayerPrefsSet(PlayerPrefsEnums key) {
  // Every time this key is set a download starts, and nobody waits for it.
  if (key == PlayerPrefsEnums::lastOpenedLevel) DownloadAfterWin().Forget();
}
Task<> LevelDataStore::DownloadAfterWin() {
  Log::Info("scene before level download (OnPlayerPrefsSet): {0}", Scenes::Active()->Name);
  double start = Time::Real();
  try {
    // The call stands inside the try because it can throw before there is anything to await, for
    // instance on a level number below 1. A failure is only logged: no progress, no Complete.
    co_await DownloadNextLevelsByBundle()->Done;
  } catch (const std::exception& e) {
    Log::Warning("bundle download: {0}", e.what());
  }
  Log::Info("scene after level download (in {0}ms) (OnPlayerPrefsSet): {1}", int((Time::Real() - start) * 1000),
            Scenes::Active()->Name);
}

// --- what belongs to levels
struct LevelAssetsKeys {
  // The keys must keep the form used elsewhere: "ScriptableLevel{0}" is also what LevelDataHelper
  // loads, and "Map{0}" what IsMapPageOnDevice asks for.
  explicit LevelAssetsKeys(int level) {
    if (level < 1) throw std::invalid_argument(Format("Level number ({0}) cannot be less than 1.", level));
    MapKey = Format("Map{0}", EditorClassInitializer::GetMapIndexFor(level));
    LevelKey = Format("ScriptableLevel{0}", level);
  }
  std::string MapKey, LevelKey;
};

std::vector<std::string> LevelDataStore::GetAllAssetKeys(int startLevel, int levelCount) {
  std::vector<std::string> all;
  // The end is left out: start 5 with count 3 gives levels 5, 6 and 7. A count of 0 gives an empty
  // list.
  for (int level = startLevel; level < startLevel + levelCount; ++level) {
    LevelAssetsKeys keys(level);
    // Levels on the same page share a map key, so it is looked up before it is added.
    for (auto& key : {keys.MapKey, keys.LevelKey})
      if (std::ranges::find(all, key) == all.end()) all.push_back(key);
    if (auto* game = MiniGameDataHandler::Of(level)) all.push_back(game->FileAddress());
  }
  return all;
}

LevelDataStore::Download LevelDataStore::DownloadNextLevelsByBundle() {
  return DownloadNextLevelsDependenciesAsync(StaticPlayerPref::LastOpenedLevel_DefaultOne(),
                                             AutomaticDownloadLevelCount);
}
LevelDataStore::Download LevelDataStore::DownloadNextLevelsDependenciesAsync(int startLevel, int levelCount) {
  // The range is only for the log. With start 5 and count 20 it is the one around level 25, 11_30,
  // while the keys asked for are those of levels 5 to 24.
  LevelRange bundle(startLevel + levelCount, DefaultBundleSize, DefaultBundleOffset);
  Log::Info("downloading up to level {0} ({1}+{2}) ({3})", bundle.MaxLevel(), startLevel, levelCount,
            bundle.ToString());
  return ContentDelivery::Instance->Download(GetAllAssetKeys(startLevel, levelCount));
}
LevelDataStore::Download LevelDataStore::DownloadLevelsByMap(int mapIndex) {
  auto [firstLevel, levelCount] = EditorClassInitializer::GetLevelRangeForMap(mapIndex);
  return DownloadNextLevelsDependenciesAsync(firstLevel, levelCount);
}

AssetAvailability LevelDataStore::GetAssetAvailability(const std::string& assetKey) try {
  // A size of 0 means that nothing is left to fetch. If the question itself fails, the asset
  // counts as not available.
  bool isComplete = ContentDelivery::Instance->DownloadSize(assetKey) == 0;
  return isComplete ? AssetAvailability::LocallyAvailable : AssetAvailability::RemotelyAvailable;
} catch (const std::exception& e) {
  Log::Warning("IsAssetAvailable({0}): {1}", assetKey, e.what());
  return AssetAvailability::NotAvailable;
}

AssetAvailability LevelDataStore::GetLevelAvailability(int level) {
  LevelAssetsKeys keys(level);
  if (!CustomUrlEvaluator::Instance->IsRemotePathAvailable())
    Log::Warning("remote path isn't available. GetLevelAvailability({0}) may return incorrect values.", level);
  auto map = GetAssetAvailability(keys.MapKey);
  // The level file is only asked about if the map page can be had at all; otherwise the page's
  // answer stands for both.
  return IsAvailableLocallyOrRemotely(map) ? GetCommon(map, GetAssetAvailability(keys.LevelKey)) : map;
}

bool LevelDataStore::CanBeHad(const std::string& assetKey) {
  return InternetConnectionListener::IsOnline() ||
         GetAssetAvailability(assetKey) == AssetAvailability::LocallyAvailable;
}
bool LevelDataStore::CanBeHad(int level) {
  // A connection settles it without the slower look at the content.
  if (InternetConnectionListener::IsOnline()) return true;
  auto availability = GetLevelAvailability(level);
  Log::Info("pressed level{0}. no internet connection. availability? {1}", level, NameOf(availability));
  return availability == AssetAvailability::LocallyAvailable;
}

void LevelDataStore::ClearCache() {
  Log::Info("Cleared cache successfully? {0}", ContentDelivery::Instance->ClearAll());
}
