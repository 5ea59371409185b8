// Ads as the game asks for them: a video when the player wants one, and now and then an ad at a level's end. One of
// each kind is always loaded ahead.
#pragma once
#include "engine/Component.h"
#include "engine/Task.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "platform/ads/Ads.h"

class InterstitialShowPerTime;

class AdsManager : public LastingSingleton<AdsManager> {
 public:
  // --- videos. Offer one only while it is ready. `earned` follows when the player has seen it to its end, `failed`
  // when it couldn't be shown; nothing does when the player leaves it early. `paid` comes before `earned`, while the
  // video is still on the screen: what is stored there isn't lost when the game is closed with it.
  static bool IsRewardedVideoReady();
  static void ShowRewardedVideo(std::string placement, Function<void()> earned, Function<void()> failed = {},
                                Function<void()> paid = {});
  static bool IsVideoPlaying() { return Instance && Instance->isPlaying; }

  // --- ads over the whole screen. At a level's end one comes if the player is due one. True if it takes over: `then`
  // follows once, when it and the offer to remove ads that may come after it are over, or when it can't be shown.
  static bool TryShowInterstitial(std::string tag, std::string eventName, Function<void()> then);  // "GameWin", "win"
  static void ShowInterstitialPausing();  // to who comes back to the game; nobody waits for it
  // Whether such ads are in use at all. As long as they aren't, nothing says that a purchase ends them.
  static bool GetShowInterstitialByCondition();
  static bool DoesPlayerSeeAds();  // that a purchase would end
  // "win", "winExit", "failed", "failedExit", or "passive" for who comes back; after so many seconds of play.
  static inline Event<void(std::string eventName, int seconds)> InterstitialShown;
  static inline Event<void(std::string eventName)> InterstitialPaid;  // one at a level's end has earned something

  static float GetGameTimerCount();  // seconds in levels since the last ad
  static void SetGameTimerCount(int seconds);

 private:
  void OnAwake() override;
  Task<> StartAds();
  void LoadInterstitials();
  Task<> TryAgainLater(AdUnit unit);
  void EndVideo(Function<void()> answer);
  void CountAd(AdUnit unit);
  Task<> GoOn(bool isSeen);

  Function<void()> whenEarned, whenFailed, whenPaid;  // of the video on the screen
  bool isPlaying = false, isEarned = false;

  Function<void()> whenOver;          // who asked for the ad at a level's end goes on
  std::string interstitialEventName;  // of that ad
  bool isSomebodyWaiting = false;
  Ref<InterstitialShowPerTime> policy;
  ::InterstitalFirebaseCheck InterstitalFirebaseCheck;  // rules by levels, as the server has them

  int videoFailures = 0, interstitialFailures = 0;  // to load one, in a row
  std::set<AdUnit> waiting;                         // to be asked for again
};
