// Ads as the game asks for them. One rewarded video is always loaded ahead, so that it is there when a player wants it.
#pragma once
#include "engine/Component.h"
#include "engine/Task.h"

class AdsManager : public LastingSingleton<AdsManager> {
 public:
  // Offer one only while it is ready. `earned` follows when the player has seen it to its end, `failed` when it
  // couldn't be shown; nothing does when the player leaves it early. `paid` comes before `earned`, while the video is
  // still on the screen: what is stored there isn't lost when the game is closed with it.
  static bool IsRewardedVideoReady();
  static void ShowRewardedVideo(std::string placement, Function<void()> earned, Function<void()> failed = {},
                                Function<void()> paid = {});

  static bool IsVideoPlaying() { return Instance && Instance->isPlaying; }

  // An ad over the whole screen, if the player is due one at this moment ("GameOver", "failedExit"). True if it takes
  // over: `then` follows when it, and the offer to remove ads that may come after it, are over.
  static inline Event<bool(std::string_view tag, std::string_view eventName, void (*then)())> TryShowInterstitial;
  // Whether this player sees such ads at all. As long as nobody does, nothing says that a purchase ends them.
  static inline Event<bool()> GetShowInterstitialByCondition;

 private:
  void OnAwake() override;
  Task<> StartAds();
  Task<> TryAgainLater();
  void EndVideo(Function<void()> answer);

  Function<void()> whenEarned, whenFailed, whenPaid;  // of the video on the screen
  bool isPlaying = false, isEarned = false;
  int failures = 0;  // to load one, in a row
};
