// Ads as the game asks for them. The store adds its handler; as long as there is none, no video is ready and nobody is
// offered one.
#pragma once
#include "engine/Event.h"

class AdsManager {
 public:
  static inline Event<bool()> IsRewardedVideoReady;
  static inline Event<void(std::string_view placement, std::string_view tag, void (*earned)())> ShowRewardedVideo;

  // An ad over the whole screen, if the player is due one at this moment ("GameOver", "failedExit"). True if it takes
  // over: `then` follows when it, and the offer to remove ads that may come after it, are over.
  static inline Event<bool(std::string_view tag, std::string_view eventName, void (*then)())> TryShowInterstitial;
};
