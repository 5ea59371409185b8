// Ads as the game asks for them. The store adds its handler; as long as there is none, no video is ready and nobody is
// offered one.
#pragma once
#include "engine/Event.h"

class AdsManager {
 public:
  static inline Event<bool()> IsRewardedVideoReady;
};
