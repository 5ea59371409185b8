// Offers now and then to remove ads for good: after so many ads, or at some levels, as the server has it. Segments 5
// and 6 are spared.
#pragma once
#include "engine/Event.h"
#include "engine/Task.h"

class RemoveAdsController {
 public:
  // Both end at once if no offer is due. Else they end when the player has answered it and, if ads were removed, has
  // claimed that.
  static Task<> OfferAfterAd();  // that a level's end has shown
  static Task<> OfferAfterLevel();

  // What was bought hasn't been claimed yet.
  static inline Event<bool()> IsPurchaseToClaim;
};
