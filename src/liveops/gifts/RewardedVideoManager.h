// A few times a day a video brings the player a gift on the map: one of those in the economy's row for it.
#pragma once
#include "engine/Component.h"
#include "foundation/rewards/GiftAmount.h"

class RewardedVideoManager : public LastingSingleton<RewardedVideoManager> {
 public:
  // Today, or while the game runs: as the economy says. Days go by the network's time; without it there are none.
  int VideosLeft() const;
  bool IsOffered() const;  // one can be watched now, and there is something to win

  // --- for the window
  GiftAmount Draw();          // what it shows
  void Pay(GiftAmount gift);  // counts the video, and owes the gift in the same frame
  static constexpr auto Debt = "RewardedVideo";

  // For testers: the boost for the harvest flies in without a video, which counts for nothing. Once at a time.
  void ClaimRewadHarvesTestPanel();

 private:
  void OnAwake() override;
  Running testClaim;
};
