// What the wheel brings that a player can turn after the last move of a level. Remote values bring such a table, too.
#pragma once
#include "foundation/rewards/GiftAmount.h"

struct RewardPercentages {
  std::vector<int> Percentages;  // how often each slice comes in 100 spins
};

struct LotteryRewardData {
  int LotteryCost = 0;                // coins
  int ChangePercentageSpinCount = 0;  // after so many spins the next row of weights counts; 0: always the first
  std::vector<GiftClassList> Gifts;   // one for each slice. The last is the big prize.
  std::vector<::RewardPercentages> RewardPercentages;

  // Whether each slice has its weights and a prize that lets the level go on or brings coins, and the last one what
  // the window promises.
  bool Fits(int sliceCount) const;
  int Pick(int spins) const;  // a slice, by the weights after so many spins
};

class LotteryPrize {
 public:
  static bool IsCoins(const GiftClassList& prize);
  static int MovesOf(GiftType kind);
  static std::string BallOf(GiftType kind);  // its main type; "" if it is none
};
