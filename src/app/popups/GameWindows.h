// The popups and other parts of the screen that code calls by name. Each is an object below the popups' canvas; one
// that isn't there yet is none, and opening it does nothing.
#pragma once
#include "engine/Component.h"

class GameWindows : public Component {
 public:
  // --- before, in and after a level
  Ref<Object> menuPlay, menuHardPlay, miniGameMenuPlay, miniGameMenuPlayTryAgain, menuplayPoorBottomBar;
  Ref<Object> Bar_PrePlay_Popup, boosterShop, giftBoosterPopup;
  Ref<Object> gameSettings, quitGamePlay;
  Ref<Object> levelWinPopup, levelWinHardPopup, levelWinPrePopupAnimation;
  Ref<Object> levelLosePopup, levelLoseCrownPopup, playOnWithLottery, playOnLottery;

  // --- champions league
  Ref<Object> EnterChampionPopup, ChampionLevelPlay, levelWinChampionPopup;
  Ref<Object> championsPlayOn, championsQuit, championsSettings, championsName;
  Ref<Object> LeaderboardInProgress, LeaderboardFinish;

  // --- map
  Ref<Object> mapSettings, quitAppPopup, gdprPopup, updatePopup, rateUsPopup, topBar;
  Ref<Object> CrownPopup, newLevelsComingSoon, levelChestPopup, levelChest;
  Ref<Object> harvestInfoPopup, hourlyHarvestNotificationPopup;
  Ref<Object> dailyRewardScreen, luckyWheelPopup, RewardClaimPopup;
  Ref<Object> firstSessionGiftPopup, updateGiftPopup, welcomeBackGiftPopup, PermanentConceptGift;

  // --- offers, passes and events
  Ref<Object> CampaignPopup, PiggyBankPopup, piggyClaimScreen, EndlessTreasurePopup;
  Ref<Object> battlePassPopup, battlePassPurchasePopup;
  Ref<Object> battlePassPurchaseClaim, battlePassChestClaim;
  Ref<Object> battlePassInfoPopup, battlePassEndedPopup, battlePassPreviousRewardsClaim;
  Ref<Object> dailyEventRewards, dailyEventTarget, dailyEventFinished, dailyEventRewardsClaimPopup;

  // --- store and lives
  Ref<Object> inAppPopup, removeAdsPopup, LifeShop, lifeBankMap, lifeBankGame;
  Ref<Object> PurchaseProcessing, PurchaseCanceled, purchaseNoInternet, purchaseCompletedCampaign;
  Ref<Object> textProcessing, textProcessingBar, loading;

  // --- account, teams and leaderboards
  Ref<Object> displayNamePopup, changeNamePopup, DeleteAccountTemplate, DeleteCompleteTemplate, confirmPopup;
  Ref<Object> teamInfoPopup, teamEditPopup, selectTeamAvatarPopup, teamTournamentPopup, teamPanel;
  Template teamPopoverPromoteTemplate, teamPopoverDemoteTemplate, teamPopoverRemoveTemplate;
  Ref<Object> teamPopoverCurrent;
};
