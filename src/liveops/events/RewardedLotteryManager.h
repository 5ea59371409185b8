// The wheel that a player can turn after the last move of a level: its prizes, and how often it was turned. Every so
// many spins it brings the big prize for certain.
#pragma once
#include "engine/Component.h"
#include "liveops/events/LotteryRewardData.h"

enum class FetchStatus;

class RewardedLotteryManager : public LastingSingleton<RewardedLotteryManager> {
 public:
  static constexpr auto RemoteConfigKey = "playOnLotteryRewards";
  LotteryRewardData RewardData;  // in use
  int lotteryUsedCount = 0;      // spins in this level
  int BigPrizeSpinCount = 5;     // spins from one big prize to the next

  int SpinsBeforeBigPrize() const;  // 0: the next one brings it
  int Pick() const;                 // the slice of the next spin

  // A spin counts as soon as it is drawn, but the big prize stays certain until the player has it.
  void CountSpin();
  void CountBigPrize();

 private:
  void OnAwake() override;
  void OnStart() override;
  void ChooseTable(FetchStatus status);
  LotteryRewardData _localLotteryRewardData;
};
