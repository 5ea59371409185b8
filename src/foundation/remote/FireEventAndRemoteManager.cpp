/*
 * Fetches the remote configuration after the start and hands its values on to the economy, the
 * life shop, the champions league and the stored game variables. An attempt first fetches, then on
 * success activates and takes the values, and only then announces the outcome, so that listeners
 * find the new values in place. A failed attempt is announced as well, so nobody waits for a
 * success that doesn't come. Most steps catch their own errors and log them, so that one bad value
 * or download doesn't hold up the others.
 */
#include "foundation/remote/FireEventAndRemoteManager.h"

#include "engine/ReadNumber.h"
#include "engine/Storage.h"
#include "foundation/common/CommitHashLoader.h"
#include "foundation/common/VersionChangeDetector.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/remote/RemoteDownloads.h"
#include "foundation/remote/RemoteResource.h"
#include "foundation/time/DateTimeManager.h"
#include "platform/analytics/Analytics.h"
#include "platform/connectivity/Connectivity.h"

DESCRIBE(FireEventAndRemoteManager, fetchTimeout, firebaseInitialized, status, isFetchCompleted, isFetchSuccessful,
         gameEconomyInitialized, isLevelWinCoinGainEnabled, isSegmentationApplicable,
         interstitialLevelBasedCheckUpperLimit, Status, IsSegmentationApplicable, InterstitialLevelBasedCheckUpperLimit,
         CheckFirebaseStatus, RemoteConfigGetBooleanValue, RemoteConfigGetFloatValue, RemoteValueControl,
         UpdateInterstitialCheckData, FetchDataAsync)
DESCRIBE(InterstitalFirebaseCheck, ShowInterstitial, ShowInterstitialPerAction, StartingLevelToShowInterstitial,
         ShowInterstitialOnLevelFail, ShowInterstitialOnLevelWin, ShowInterstitialOnFailExit, ShowInterstitialOnWinExit,
         DataPriority)

using Manager = FireEventAndRemoteManager;
using Key = PlayerPrefsEnums;

// --- the start
// What an older version of the game has downloaded may not fit the new one, which brings its own.
static void ForgetDownloadsOfOlderVersion() {
  using Store = RemoteResourceStore;
  // On an unchanged version the downloads stay in use.
  if (!VersionChangeDetector::IsVersionChanged()) return;
  for (auto* key :
       {Store::UpdatedLevelsUrl, Store::GameEconomyUrl, Store::ChampionsLeagueConfigUrl, Store::LifeShopUrl}) {
    Store::Reset(key);
    Store::DeleteStoredResourceName(key);
  }
  // Files and versions must go together: a version left without its file would put the built-in
  // economy in use under the download's version.
  EditorClassInitializer::ForgetDownloads();
}

static void SetFirstOpenTime() {
  constexpr Stored<std::string> firstOpenTime{"CustomFirstOpenTime"};
  // Only the first start gets past this, so the stored moment doesn't move and the user properties
  // aren't set again at later starts.
  if (firstOpenTime.Exists()) return;
  firstOpenTime = std::to_string(DeviceClock::UtcNow().UnixSeconds());
  Log::Info("Custom First Open Time {0}", firstOpenTime.Get());
  for (auto* name : {"CustomFirstOpenTime", "CustomFirstOpenTime2"})
    Analytics::Instance->SetUserProperty(name, firstOpenTime);
}
static void SetUpAnalytics() {
  constexpr float halfAnHour = 1800;
  Analytics::Instance->SetCollecting(true);
  Analytics::Instance->SetUserProperty("sign_up_method", "Google");
  SetFirstOpenTime();
  Analytics::Instance->SetSessionTimeout(halfAnHour);
}

// Done on awake, before OnStart begins the fetch, so that the fetch already finds the old versions
// gone.
void Manager::OnAwake() { ForgetDownloadsOfOlderVersion(); }
void Manager::OnStart() {
  Log::Info("Version: {0} ({1})", VersionChangeDetector::CurrentVersion(), CommitHashLoader::CommitHash());
  SetUpAnalytics();
  firebaseInitialized = true;
  Run(FetchOnceTimeIsKnown());
}
Routine Manager::FetchOnceTimeIsKnown() {
  co_await Seconds(0.1f);
  auto clock = DateTimeManager::Instance;
  // Goes on as soon as network time is in use, after the clock's timeout, or at once if there is
  // no clock. With a timeout of 5 seconds and frames of 0.02 seconds that is at most about 250
  // frames. The fetch follows in each case.
  for (double waited = 0; clock && !clock->IsUsingNetworkTime() && waited < clock->Timeout(); waited += Time::Delta())
    co_await NextFrame();
  FetchDataAsync().Forget();
}

// --- one attempt
Task<RemoteConfig::Report> Manager::Fetch() {
  // Returned with its defaults when the device is offline or the fetch throws, so callers have a
  // report to process and needn't catch anything.
  RemoteConfig::Report report;
  if (Connectivity::Instance->IsReachable()) {
    try {
      report = co_await RemoteConfig::Instance->Fetch(fetchTimeout);
    } catch (const std::exception& e) {
      Log::Warning("Exception during remote config fetch: {0}", e.what());
    }
  }
  co_return report;
}
Task<> Manager::FetchDataAsync() {
  auto report = co_await Fetch();
  co_await ProcessFetchResult(report);
}
// The download starts at once, but its result takes effect only when `mayCount` agrees, which is
// asked once a frame. Until then the status and the values stay as they were, and no event is
// raised.
Task<> Manager::FetchLaterAsync(Function<bool()> mayCount) {
  auto report = co_await Fetch();
  while (!mayCount()) co_await NextFrame();
  co_await ProcessFetchResult(report);
}

static void LogFailure(const RemoteConfig::Report& report) {
  using Outcome = RemoteConfig::Outcome;
  if (report.outcome == Outcome::Invalid) Log::Warning("Fetch invalid");
  else if (report.outcome == Outcome::Throttled) Log::Warning("Fetch throttled until {0}", report.time.ToText());
  else Log::Warning("Fetch failed for unknown reason");
}

Task<> Manager::ProcessFetchResult(RemoteConfig::Report report) {
  bool isSuccess = report.outcome == RemoteConfig::Outcome::Success;
  status = isSuccess ? FetchStatus::Success : FetchStatus::Failure;
  // Awaited before the events below, for their listeners may read the new values straight away.
  if (isSuccess) co_await TakeFetchedValues(report.time);
  else LogFailure(report);

  isFetchCompleted = true;
  // Raised with true after a failure too: it says that the attempt is over, while `status` says
  // how it went.
  OnFetchCompletedStatic.Raise(true);
  FetchCompleted.Raise(status);
  // A listener who answers true holds the game back: ContinueAfterFetchFunc is then not called
  // here.
  isPlayerAwaited = HasQuestion.Ask(status);
  if (!isPlayerAwaited) ContinueAfterFetchFunc(status);
}

static Task<> LogInstanceId() {
  try {
    auto id = co_await Analytics::Instance->InstanceId();
    Log::Info("User analytics instance ID: {0}", id);
  } catch (const std::exception& error) {
    Log::Warning("Analytics don't say who this is: {0}", error.what());
  }
}
Task<> Manager::TakeFetchedValues(DateTime fetchTime) {
  // Must come before the reads below, since fetched values take effect only once they are
  // activated.
  RemoteConfig::Instance->Activate();
  Log::Info("Remote data loaded and ready (last fetch time {0}).", fetchTime.ToText());
  // Not awaited: the identifier is only logged, and nothing should wait for it.
  LogInstanceId().Forget();
  Log::Info("user_test: {0}", RemoteConfigGetValue("user_test"));
  // Set before the economy has been taken, which is why CheckFirebaseStatus also asks for
  // gameEconomyInitialized.
  isFetchSuccessful = true;
  // Only the exact text "true" switches it on; "True", "1" or a value that can't be read leaves it
  // off.
  isSegmentationApplicable = RemoteConfigGetValue("IsSegmentationApplicable") == "true";
  co_await SetDataFromRemoteAsync();
}

bool Manager::CheckFirebaseStatus() const {
  // Offline this is true even if nothing was ever fetched, so that a player without a connection
  // isn't kept waiting. Online it takes a successful fetch and a finished economy step.
  return !Connectivity::Instance->IsReachable() || (isFetchSuccessful && gameEconomyInitialized);
}

// --- values that the foundation keeps itself
static int WholeNumber(std::string_view key) {  // fails if it is none
  // A value that can't be read arrives as an empty text, and so fails below like any other text
  // that is no number.
  auto text = Manager::RemoteConfigGetValue(key);
  if (auto number = ReadNumber<int>(text)) return *number;
  throw std::runtime_error(Format("\"{0}\" is no whole number", text));
}

void Manager::SetInterstitialLimit() {
  constexpr auto key = "InterstitialPerLevelUpdateUpperLimit";
  try {
    interstitialLevelBasedCheckUpperLimit = WholeNumber(key);
    Log::Info("InterstitialLevelBasedCheckUpperLimit Updated! Value : {0}", interstitialLevelBasedCheckUpperLimit);
  } catch (const std::exception& e) {
    // An unusable value brings back 50 rather than keeping the last limit, unlike the game
    // variables below, which stay as they were.
    interstitialLevelBasedCheckUpperLimit = 50;
    Log::Warning("Error while updating InterstitialLevelBasedCheckUpperLimit! Reverting to default! Error : {0}",
                 e.what());
  }
}

static void SetGameVariablePrefs() {
  // Each row joins a remote name, the key to write and the getter to compare with. Key and getter
  // must belong to the same value, or the loop would compare the new number with a different
  // setting.
  const struct {
    const char* remoteKey;
    Key key;
    int (*stored)();
  } variables[] = {
      {"ConsecutiveLevelPlay", Key::ConsecutiveLevelPlay, &StaticGameVariables::ConsecutiveLevelPlay},
      {"returnToMapLevel", Key::ReturnToMapLevel, &StaticGameVariables::ReturnToMap},
      {"PiggyOpeningLevel", Key::PiggyOpeningLevel, &StaticGameVariables::PiggyOpeningLevel},
      {"EndlessOpeningLevel", Key::EndlessOpeningLevel, &StaticGameVariables::EndlessOpeningLevel},
      {"DailyEventOpeningLevel", Key::DailyEventOpeningLevel, &StaticGameVariables::DailyEventOpeningLevel},
      {"DailyRewardOpeningLevel", Key::DailyRewardOpeningLevel, &StaticGameVariables::DailyRewardOpeningLevel},
      {"CrownOpeningLevel", Key::CrownOpeningLevel, &StaticGameVariables::CrownOpeningLevel},
      {"TeamOpeningLevel", Key::TeamOpeningLevel, &StaticGameVariables::TeamOpeningLevel},
      {"BattlePassOpeningLevel", Key::BattlePassOpeningLevel, &StaticGameVariables::BattlePassOpeningLevel},
  };
  for (auto& variable : variables) {
    // Caught within the loop, so that one bad value doesn't keep the rows after it from being
    // read.
    try {
      int value = WholeNumber(variable.remoteKey);
      // The getter includes its fallback: with nothing stored, a remote PiggyOpeningLevel of 29
      // writes nothing, while 31 is stored and listeners are told. Unchanged values thus raise no
      // event at each fetch.
      if (value != variable.stored()) PlayerPrefsManager::SetPrefValue(variable.key, value);
    } catch (const std::exception& e) {
      Log::Warning("{0} stays as it was: {1}", variable.remoteKey, e.what());
    }
  }
}

// Takes a task and swallows its exception after logging it, so that the caller can go on to the
// next step.
static Task<> EvenIfItFails(Task<> task) {
  try {
    co_await task;
  } catch (const std::exception& e) {
    Log::Error("Remote data: {0}", e.what());
  }
}
Task<> Manager::SetDataFromRemoteAsync() {
  co_await EvenIfItFails(InitializeGameEconomyFromRemoteAsync());
  // Set even if the step before has failed, since the economy loaded earlier or the built-in one
  // can still be used. Otherwise CheckFirebaseStatus would stay false online after one bad
  // download.
  gameEconomyInitialized = true;  // scenes needn't wait for the rest
  co_await EvenIfItFails(InitializeLifeShopFromRemoteAsync());
  co_await EvenIfItFails(InitializeChampionsLeagueFromRemoteAsync());
  isLevelWinCoinGainEnabled = RemoteConfigGetValue("IsLevelWinCoinGainEnabled") == "true";
  SetInterstitialLimit();
  SetGameVariablePrefs();
}

void Manager::UpdateInterstitialCheckData(std::string_view key) try {
  auto rules = RemoteConfigGetValue<InterstitalFirebaseCheck>(key);
  // Without rules nothing is raised, so listeners keep the ones they have.
  if (!rules) return;
  InterstitialCheckDataUpdated.Raise(*rules);
  Log::Info("InterstitialCheckData updated to : {0}", ToJson(*rules));
} catch (const std::exception& e) {
  Log::Warning("{0}: {1}", key, e.what());
}

// --- any value
template <class T, class Read> static T ReadOr(T fallback, std::string_view key, Read read) {
  try {
    return read(*RemoteConfig::Instance);
  } catch (const std::exception& e) {
    Log::Warning("The remote value {0} can't be read: {1}", key, e.what());
    return fallback;
  }
}
std::string Manager::RemoteConfigGetValue(std::string_view key) {
  return ReadOr(std::string(), key, [&](auto& config) { return config.Text(key); });
}
bool Manager::RemoteConfigGetBooleanValue(std::string_view key) {
  return ReadOr(false, key, [&](auto& config) { return config.Switch(key); });
}
float Manager::RemoteConfigGetFloatValue(std::string_view key) {
  // Not a number, so that a failed read can be told from a real 0. It equals nothing, not even
  // itself: test it with std::isnan, as comparisons such as `value > 0` are simply false.
  constexpr float none = std::numeric_limits<float>::quiet_NaN();
  return ReadOr(none, key, [&](auto& config) { return float(config.Number(key)); });
}
bool Manager::RemoteValueControl(std::string_view key) {
  // True only if the value comes from the server; any other source and a failed read give false.
  return ReadOr(false, key, [&](auto& config) { return config.SourceOf(key) == RemoteConfig::Source::Server; });
}
