// Fetches remote configuration once at the start, brings what the game downloads because of it, and tells everybody
// when that is over, well or not. Whoever has remote values reads them here, in their handler.
#pragma once
#include "engine/Component.h"
#include "foundation/text/Trimmed.h"
#include "platform/remote/RemoteConfig.h"

enum class FetchStatus { Success, Failure, Pending };

struct InterstitalFirebaseCheck {  // when an advertisement may come between levels
  bool ShowInterstitial = true;
  int ShowInterstitialPerAction = 2;
  int StartingLevelToShowInterstitial = 6;
  bool ShowInterstitialOnLevelFail = true, ShowInterstitialOnLevelWin = true;
  bool ShowInterstitialOnFailExit = false, ShowInterstitialOnWinExit = false;
  int DataPriority = -1;
};

class FireEventAndRemoteManager : public LastingSingleton<FireEventAndRemoteManager> {
 public:
  // After each attempt, in this order. The first always says true.
  static inline Event<void(bool)> OnFetchCompletedStatic;
  Event<void(FetchStatus)> FetchCompleted;
  Event<void(FetchStatus)> ContinueAfterFetchCompleted;  // nothing more keeps the player from going on
  // Whoever has something for him to decide before that says yes, and later calls ContinueAfterFetchFunc.
  static inline Event<bool(FetchStatus)> HasQuestion;
  void ContinueAfterFetchFunc(FetchStatus status) {
    isPlayerAwaited = false;
    ContinueAfterFetchCompleted.Raise(status);
  }
  bool IsPlayerAwaited() const { return isPlayerAwaited; }  // values have come, and he has something to decide

  Task<> FetchDataAsync();  // again, for those who can't do without
  // The same for those who have time: an answer counts only once mayCount says yes.
  Task<> FetchLaterAsync(Function<bool()> mayCount);
  bool firebaseInitialized = false;  // analytics takes events
  FetchStatus Status() const { return status; }
  bool IsFetchCompleted() const { return isFetchCompleted; }
  bool IsFetchSuccessful() const { return isFetchSuccessful; }
  bool CheckFirebaseStatus() const;  // scenes needn't wait: all has come, or nothing can

  bool IsLevelWinCoinGainEnabled() const { return isLevelWinCoinGainEnabled; }
  bool IsSegmentationApplicable() const { return isSegmentationApplicable; }
  int InterstitialLevelBasedCheckUpperLimit() const { return interstitialLevelBasedCheckUpperLimit; }

  // Reads the key's rules and hands them to the ads. Wrong or missing ones change nothing.
  static void UpdateInterstitialCheckData(std::string_view key);
  static inline Event<void(const InterstitalFirebaseCheck&)> InterstitialCheckDataUpdated;

  // What was activated last, also in an earlier run. An error of the service is logged; the value is then "", false or
  // no number.
  static std::string RemoteConfigGetValue(std::string_view key);
  static bool RemoteConfigGetBooleanValue(std::string_view key);
  static float RemoteConfigGetFloatValue(std::string_view key);
  static bool RemoteValueControl(std::string_view key);  // it came from the server
  // A record as JSON; none if the value is blank. Fails if it is no JSON.
  template <class T> static std::optional<T> RemoteConfigGetValue(std::string_view key) {
    auto json = RemoteConfigGetValue(key);
    if (IsBlank(json)) return {};
    return FromJson<T>(json);
  }

 private:
  void OnAwake() override;
  void OnStart() override;
  Routine FetchOnceTimeIsKnown();
  Task<RemoteConfig::Report> Fetch();
  Task<> ProcessFetchResult(RemoteConfig::Report report);
  Task<> TakeFetchedValues(DateTime fetchTime);
  Task<> SetDataFromRemoteAsync();
  void SetInterstitialLimit();

  float fetchTimeout = 20;  // seconds
  FetchStatus status = FetchStatus::Pending;
  bool isFetchCompleted = false, isFetchSuccessful = false, gameEconomyInitialized = false;
  bool isPlayerAwaited = false;
  bool isLevelWinCoinGainEnabled = true, isSegmentationApplicable = false;
  int interstitialLevelBasedCheckUpperLimit = 50;
};
