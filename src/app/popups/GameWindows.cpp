/*
 * Names the members of GameWindows for DESCRIBE, in the order in which the header declares them.
 * Other code reaches them through the window manager, as DeviceButtonManager does when it compares
 * the active window with them.
 */
#include "app/popups/GameWindows.h"

// The list is kept by hand and holds every member of the class, so a window that is added, renamed
// or removed in the header needs the same change here. Three of the team popovers are of type
// Template, while DeleteAccountTemplate and DeleteCompleteTemplate are plain object references in
// spite of their names. As long as teamPopoverCurrent is set, the back key is blocked.
DESCRIBE(GameWindows, menuPlay, menuHardPlay, miniGameMenuPlay, miniGameMenuPlayTryAgain, menuplayPoorBottomBar,
         Bar_PrePlay_Popup, boosterShop, giftBoosterPopup, gameSettings, quitGamePlay, levelWinPopup, levelWinHardPopup,
         levelWinPrePopupAnimation, levelLosePopup, levelLoseCrownPopup, playOnWithLottery, playOnLottery,
         EnterChampionPopup, ChampionLevelPlay, levelWinChampionPopup, championsPlayOn, championsQuit,
         championsSettings, championsName, LeaderboardInProgress, LeaderboardFinish, mapSettings, quitAppPopup,
         gdprPopup, updatePopup, rateUsPopup, topBar, CrownPopup, newLevelsComingSoon, levelChestPopup, levelChest,
         harvestInfoPopup, hourlyHarvestNotificationPopup, dailyRewardScreen, luckyWheelPopup, RewardClaimPopup,
         firstSessionGiftPopup, updateGiftPopup, welcomeBackGiftPopup, PermanentConceptGift, CampaignPopup,
         PiggyBankPopup, piggyClaimScreen, EndlessTreasurePopup, battlePassPopup, battlePassPurchasePopup,
         battlePassPurchaseClaim, battlePassChestClaim, battlePassInfoPopup, battlePassEndedPopup,
         battlePassPreviousRewardsClaim, dailyEventRewards, dailyEventTarget, dailyEventFinished,
         dailyEventRewardsClaimPopup, inAppPopup, removeAdsPopup, LifeShop, lifeBankMap, lifeBankGame,
         PurchaseProcessing, PurchaseCanceled, purchaseNoInternet, purchaseCompletedCampaign, textProcessing,
         textProcessingBar, loading, displayNamePopup, changeNamePopup, DeleteAccountTemplate, DeleteCompleteTemplate,
         confirmPopup, teamInfoPopup, teamEditPopup, selectTeamAvatarPopup, teamTournamentPopup, teamPanel,
         teamPopoverPromoteTemplate, teamPopoverDemoteTemplate, teamPopoverRemoveTemplate, teamPopoverCurrent)
