// Keeps the content of the coming levels on the device: after the first fetch of remote configuration, whenever the
// player has won a new level, and when the map asks for it.
#pragma once
#include "engine/Component.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "level/files/AssetAvailability.h"
#include "platform/delivery/ContentDelivery.h"

enum class ProgressState { Checking, Starting, Updating, Preparing };
struct RequestResult {
  bool IsSuccessful = false;
};

class LevelDataStore : public LastingSingleton<LevelDataStore> {
 public:
  static constexpr int DefaultBundleSize = 20, DefaultBundleOffset = 10;  // of levels that lie together on the server
  static constexpr int AutomaticDownloadLevelCount = 20;                  // how far the device is ahead

  Event<void(float)> ProgressUpdated;
  Event<void(::ProgressState)> ProgressStateChanged;
  Event<void(RequestResult)> LevelDownloadComplete;  // whether it went well or not
  float CurrentProgress() const { return currentProgress; }
  ::ProgressState ProgressState() const { return progressState; }
  bool IsBundleDownloadComplete() const { return isBundleDownloadComplete; }  // for the first time

  // Both end after 10 s without any news from the servers. What comes later is still taken.
  Task<> DownloadBundlesAsync();       // the coming levels
  Task<> ForceDownloadBundlesAsync();  // the same, because the player waits for them: the map opens afterwards

  using Download = std::shared_ptr<ContentDownload>;
  static Download DownloadNextLevelsByBundle();  // from the last opened one
  static Download DownloadNextLevelsDependenciesAsync(int startLevel, int levelCount);
  static Download DownloadLevelsByMap(int mapIndex);

  // The player may have to wait for the answer.
  static AssetAvailability GetLevelAvailability(int level);  // of its file and its page of the map
  static AssetAvailability GetAssetAvailability(const std::string& assetKey);
  static bool CanBeHad(int level);  // it is on the device, or there is a connection
  static bool CanBeHad(const std::string& assetKey);
  static std::vector<std::string> GetAllAssetKeys(int startLevel, int levelCount);  // each once

  static void ClearCache();

 private:
  void OnEnabled() override;
  void OnContinueAfterFetchCompleted(FetchStatus status);
  void OnPlayerPrefsSet(PlayerPrefsEnums key);
  Task<> DownloadAfterWin();
  Task<bool> BringNextLevels();
  Routine FollowProgress(Download download);
  void BeginWaiting();
  Routine EndWhenSilent();
  void Complete(bool isSuccessful);
  void SetCurrentProgress(float progress);
  void SetProgressState(::ProgressState state);

  float currentProgress = 0;
  ::ProgressState progressState = ProgressState::Checking;
  bool isBundleDownloadComplete = false;
  Connection fetch;
  Running waiting;      // somebody waits for the levels
  double lastNews = 0;  // game time at which something came
};
