// What the attribution service calls the moments that it is told of: content/analytics/AttributionTokens.json.
#pragma once
#include <string>

enum class Milestone {
  FirstPurchase,
  Purchase,
  Revenue,  // the first dollar
  FirstDay,
  SecondDay,
  SeventhDay,
  RewardedRevenue,  // a video has earned something
  InterstitialRevenue,
  // An ad has filled the screen; those after a win or a loss once more when they have earned something.
  InterstitialAfterWin,
  InterstitialAfterLoss,
  InterstitialOnReturn,
  // What a video was watched for. Those of the booster and the double harvest are told as soon as it is asked for.
  PlayOnVideo,
  PrePlayBoosterVideo,
  DoubleHarvestVideo,
  HarvestVideo,
  LotteryVideo,
  GameWinVideo,
  LifeShopVideo,
  LuckyWheelVideo,
  MapGiftVideo,
  DailyReward,  // each of its gifts
};

struct AttributionTokens {
  static std::string Of(Milestone milestone);
  static std::string OfLevel(int level);  // "" if it is no milestone
  static std::string OfProduct(const std::string& productId);
};
