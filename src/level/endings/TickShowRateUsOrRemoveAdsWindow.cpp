// After a win: the popup with its stars and coins, and before it now and then the question for a rating or the offer to
// remove ads.
#include "ads/RemoveAdsController.h"
#include "app/popups/WindowManager.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/ScoreManager.h"
#include "level/core/TickBase.h"
#include "level/endings/SpecialLevels.h"
#include "level/endings/WinSteps.h"

class TickShowRateUsOrRemoveAdsWindow : public TickBase {
  Routine Tick() override {
    auto play = GameRelevantDatas::Instance;
    if (play->GiftBoosterLevel || LeadsToNextLevel()) co_return;  // after a gift its button opens the popup
    auto& windows = *WindowManager::Instance;
    bool isAsked = SpecialLevels::IsRateUsLevel(StaticPlayerPref::CurrentLevel()) &&
                   PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::rateUs) == 0;
    if (isAsked) windows.OpenWindow(windows.rateUsPopup, WindowOpenOrders::NormalPriority, false, false, true);
    else co_await RemoveAdsController::OfferAfterLevel();
    windows.OpenWindow(play->SelectGameWinPopup(), WindowOpenOrders::NormalPriority, false, false, true);
    play->LightWinStars();
    ScoreManager::Instance->SetStarForCurrentLevel();
  }
};
DESCRIBE(TickShowRateUsOrRemoveAdsWindow)
