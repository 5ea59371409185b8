/*
 * Connects the platform's ads with the game: it keeps ads loaded, shows them and tells whoever
 * asked how it went. Showing only stores the callbacks and starts the ad; the rest happens in the
 * handlers set up in OnAwake, which end a video through EndVideo and an ad at a level's end
 * through GoOn. Each ending asks for the next ad of its kind. Whether an ad may come at a level's
 * end is up to the policy object.
 */
#include "ads/AdsManager.h"

#include "ads/InterstitialShowPerTime.h"
#include "ads/RemoveAdsController.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/prefs/StaticPlayerPref.h"

DESCRIBE(AdsManager, InterstitalFirebaseCheck, IsRewardedVideoReady, GetShowInterstitialByCondition, GetGameTimerCount,
         SetGameTimerCount)

using enum AdUnit;

void AdsManager::OnAwake() {
  // Comes first, because the handlers and the loading below use it.
  policy = object->Add<InterstitialShowPerTime>();
  FireEventAndRemoteManager::OnFetchCompletedStatic.Add(this, [this](bool) {
    // New rules may allow ads that weren't wanted before, so loading is tried again after them.
    policy->TakeRules();
    LoadInterstitials();
  });
  FireEventAndRemoteManager::InterstitialCheckDataUpdated.Add(
      this, [this](const ::InterstitalFirebaseCheck& rules) { InterstitalFirebaseCheck = rules; });

  auto& ads = *Ads::Instance;
  ads.Loaded.Add(this, [this](AdUnit unit) { (unit == Rewarded ? videoFailures : interstitialFailures) = 0; });
  ads.LoadFailed.Add(this, [this](AdUnit unit, const std::string&) { TryAgainLater(unit).Forget(); });
  ads.RewardEarned.Add(this, [this](AdUnit) {
    isEarned = true;
    // Emptied before it is called, so that a second report for the same video can't pay twice.
    if (auto pay = std::exchange(whenPaid, {})) pay();
  });
  ads.Closed.Add(this, [this](AdUnit unit) {
    // The reward has to be reported before the video closes: without it the player left early and
    // gets no answer.
    if (unit == Rewarded) EndVideo(isEarned ? std::move(whenEarned) : Function<void()>());
    else CountAd(unit);
  });
  ads.ShowFailed.Add(this, [this](AdUnit unit, const std::string& error) {
    Log::Warning("An ad can't be shown ({0}): {1}", unit, error);
    if (unit == Rewarded) return EndVideo(std::move(whenFailed));
    Ads::Instance->Load(unit);
    if (unit == Interstitial) GoOn(false).Forget();
  });
  ads.Paid.Add(this, [this](const AdRevenue& revenue) {
    if (revenue.unit == Interstitial) InterstitialPaid.Raise(interstitialEventName);
  });
  ads.SetMuted(!StaticPlayerPref::IsMusicOn());
  PlayerPrefsActions::SwitchSound.Add(this, [](bool isMusicOn, bool) { Ads::Instance->SetMuted(!isMusicOn); });
  // After the handlers are in place, so that none of its reports is missed.
  StartAds().Forget();
}

// --- loading
Task<> AdsManager::StartAds() {
  try {
    co_await Ads::Instance->Start();
  } catch (const std::exception& e) {
    // A failed start isn't the end: both loads are still asked for, and a failure they report
    // leads to TryAgainLater.
    Log::Warning("Ads can't start yet: {0}", e.what());
  }
  LoadInterstitials();
  Ads::Instance->Load(Rewarded);
}

void AdsManager::LoadInterstitials() {
  if (!policy->ShowInterstitial()) return;
  for (auto unit : {Interstitial, AppOpen})
    if (Ads::Instance->Has(unit) && !Ads::Instance->IsReady(unit)) Ads::Instance->Load(unit);
}

Task<> AdsManager::TryAgainLater(AdUnit unit) {
  // Interstitial and AppOpen share one count. The wait doubles from 2 seconds after the first
  // failure to 64 after the sixth, and stays there.
  int& failures = unit == Rewarded ? videoFailures : interstitialFailures;
  failures = std::min(failures + 1, 6);
  // One wait for each kind at a time; a failure during it only raises the count.
  if (!waiting.insert(unit).second) co_return;
  co_await Seconds(float(1 << failures));
  // Taken out before loading, so that the next failure can wait again.
  waiting.erase(unit);
  if (!Ads::Instance->IsReady(unit)) Ads::Instance->Load(unit);
}

// --- videos
bool AdsManager::IsRewardedVideoReady() { return Instance && Ads::Instance->IsReady(Rewarded); }

void AdsManager::ShowRewardedVideo(std::string placement, Function<void()> earned, Function<void()> failed,
                                   Function<void()> paid) {
  if (!IsRewardedVideoReady()) {
    // While a video is playing this is a second tap: it gets no answer, and the callbacks of the
    // first stay as they are.
    if (failed && !IsVideoPlaying()) failed();  // it is gone since it was offered
    return;
  }
  // All is set before Show, so that a report finds the state of this video and not of the last.
  Instance->isPlaying = true;
  Instance->isEarned = false;
  Instance->whenEarned = std::move(earned);
  Instance->whenFailed = std::move(failed);
  Instance->whenPaid = std::move(paid);
  Ads::Instance->Show(Rewarded, std::move(placement));
}

void AdsManager::EndVideo(Function<void()> answer) {
  // The video counts as over, and the next is asked for, before the answer runs, because the
  // answer may offer or show another one.
  isPlaying = false;
  Ads::Instance->Load(Rewarded);
  if (answer) answer();
}

// --- at a level's end
bool AdsManager::TryShowInterstitial(std::string tag, std::string eventName, Function<void()> then) {
  if (!Instance) return false;
  bool isComing = Instance->isSomebodyWaiting;  // it was a second tap
  if (!isComing && !Instance->policy->CanShowInterstitial(StaticPlayerPref::CurrentLevel())) {
    Instance->LoadInterstitials();  // there may be a network again
    return false;
  }
  // A second tap replaces what follows but shows no second ad, so only the latest `then` is
  // called.
  Instance->whenOver = std::move(then);
  if (isComing) return true;
  Instance->isSomebodyWaiting = true;
  // Copied here, since the event below takes the string away; Paid needs the name later.
  Instance->interstitialEventName = eventName;
  InterstitialShown.Raise(std::move(eventName), int(GetGameTimerCount()));
  Ads::Instance->Show(Interstitial, std::move(tag));
  return true;
}

void AdsManager::CountAd(AdUnit unit) {
  StaticPlayerPref::SetInterstitialAdCount(StaticPlayerPref::InterstitialAdCount() + 1);
  Ads::Instance->Load(unit);
  if (unit == Interstitial) GoOn(true).Forget();
  else StaticPlayerPref::SetIsRemoveAdsShown(false);
}

Task<> AdsManager::GoOn(bool isSeen) {
  // Somebody still counts as waiting during the offer, so a tap meanwhile doesn't start another
  // ad.
  if (isSeen) co_await RemoveAdsController::OfferAfterAd();
  isSomebodyWaiting = false;
  // Called last and already taken out of its field, so that it can ask for the next ad itself.
  if (auto then = std::exchange(whenOver, {})) then();
}

// --- to who comes back
void AdsManager::ShowInterstitialPausing() {
  // Leaves whenOver and the waiting flag alone; when this ad closes, CountAd counts it and loads
  // the next.
  InterstitialShown.Raise("passive", int(GetGameTimerCount()));
  Ads::Instance->Show(AppOpen, "passive");
}

// --- the policy
bool AdsManager::GetShowInterstitialByCondition() { return Instance && Instance->policy->ShowInterstitial(); }
bool AdsManager::DoesPlayerSeeAds() { return !StaticPlayerPref::RemoveAdsActive() && GetShowInterstitialByCondition(); }
// Without a manager the time is 0, and setting it does nothing.
float AdsManager::GetGameTimerCount() { return Instance ? Instance->policy->GameTimeCount : 0; }
void AdsManager::SetGameTimerCount(int seconds) {
  if (Instance) Instance->policy->GameTimeCount = float(seconds);
}
