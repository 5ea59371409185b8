/*
 * Plays the daily event's part of a turn on the map: first the explanation, then the flight of
 * what levels have gained, then the gifts of passed steps. Each waits for the one before it and is
 * skipped if there is nothing to show.
 */
#include "app/flyins/InOutManager.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "liveops/events/daily/NewDailyEventController.h"
#include "liveops/events/daily/NewDailyEventSequenceController.h"
#include "map/PlayerIconMove.h"
#include "map/turns/MapTurn.h"

static NewDailyEventController& DailyEvent() { return *NewDailyEventController::Instance; }

class DailyEventTurn : public MapTurn {
  Routine Take() override {
    if (DailyEvent().ObjectCanOpen() && !DailyEvent().PlayerData().hasPopupViewed) co_await Explain();
    if (int gain = DailyEvent().Gain(); gain > 0)
      co_await NewDailyEventSequenceController::EngageFlightCollect.Raise(gain);
    // Asked before GiveGifts settles them, and kept for the second test. StepUp makes an entry
    // even for a step without gifts.
    bool arePassed = !Goods::Unsettled(NewDailyEventController::Gifts).empty();
    if (arePassed) co_await GiveGifts();
    if (arePassed) co_await NewDailyEventSequenceController::OnRewardGiven.Raise();
    // Comes last, since the gain and the record from before it must stay until the steps above
    // have shown them.
    DailyEvent().ResetTempData();
  }

  Routine Explain() {
    auto& windows = *WindowManager::Instance;
    auto end = co_await windows.OpenWindow(windows.dailyEventTarget, WindowOpenOrders::NormalPriority);
    // A window that was never shown doesn't count, so a later turn tries again.
    if (end != WindowEnd::NeverShown) DailyEvent().SetPopupViewed();
  }

  Routine GiveGifts() {
    static constexpr auto gifts = NewDailyEventController::Gifts;
    auto& windows = *WindowManager::Instance;
    if (!Goods::Owed(gifts).empty())
      co_await windows.OpenWindow(windows.dailyEventRewardsClaimPopup, WindowOpenOrders::TopPriority);
    while (InOutManager::Instance->IsInProgress()) co_await NextFrame();
    // From here Unsettled no longer names them, so a later turn doesn't ask for the same claim
    // again.
    Goods::Settle(gifts);
    co_await Goods::Give(gifts,
                         {&InOutRules::eventClaimInOutRule, PlayerIconMove::Instance->GetPlayerIconVisualObject()});
    if (DailyEvent().IsEventAvailable() && DailyEvent().IsCurrentEventCompleted())
      co_await windows.OpenWindow(windows.dailyEventFinished, WindowOpenOrders::NormalPriority);
  }
};
DESCRIBE(DailyEventTurn)
