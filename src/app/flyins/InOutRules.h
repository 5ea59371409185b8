// The rules by which the game's rewards fly, one for each place that gives them.
#pragma once
#include "app/flyins/InOutRule.h"

class InOutRules : public Component {
 public:
  InOutRule campaignInOutRule;     // store and campaign rewards on the map
  InOutRule dailyRewardInOutRule;  // the daily reward
  InOutRule eventClaimInOutRule;   // a daily event's prize
  InOutRule firstSessionGiftInOutRule;
  InOutRule harvestFreeTimerInOutRule;
  InOutRule harvestFromFieldScreenInOutRule;  // coins of a harvested field
  InOutRule levelChestPlayGiftInOutRule;
  InOutRule levelWinMapCoinsInOutRule;  // coins of a won level, on the map
  InOutRule luckyWheelFirstSpinGiftInOutRule;
  InOutRule rewardedVideoInOutRule;
  InOutRule goldenKeyFlyToMenuPlay;  // a golden key, to the map's play button
  InOutRule coinFlyToMenuPlay;       // what a CoinFly throws
  InOutRule gameInAppInOutRule;      // store and campaign rewards in a level
  InOutRule gameStarInOutRule;       // stars of the level's star bar
  InOutRule updateGiftInOutRule;
  InOutRule welcomeGiftBackInOutRule;
  InOutRule inAppCoinInOutRule;  // coins of a claimed campaign
  InOutRule piggyClaimScreen, piggyGameWin, piggyMapButton;
  InOutRule endlessTreasureMovingGiftInOutRule, endlessTreasureScaleGiftInOutRule, endlessTreasureChestGiftInOutRule;
  InOutRule battlePassChestGiftSpawnInOutRule, battlePassChestGiftFlyInOutRule;
  InOutRule battlePassAcornInOutRule;      // the season pass's key
  InOutRule battlePassMapButtonInOutRule;  // to the season pass's button on the map
  InOutRule lifeShopSingleLifeInOutRule;
  InOutRule permanentConceptGiftInOutRule;
};
