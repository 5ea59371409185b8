/*
 * Fills a window with the look of the current event and the gift of its last step, and steers what
 * follows once the player closes it. ShowEvent runs on showing and again whenever the player data
 * is reset. Open runs a routine that waits for the window, marks it as viewed and may raise the
 * menu of the next level.
 */
#include "liveops/events/daily/view/NewDailyEventTargetPopup.h"

#include "app/buttons/LevelSlots.h"
#include "app/goods/GiftLabels.h"
#include "app/popups/WindowManager.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "liveops/events/daily/NewDailyEventController.h"
#include "liveops/events/daily/view/EventLook.h"
#include "liveops/events/daily/view/StepReward.h"
#include "map/LevelUnlockManager.h"

DESCRIBE(NewDailyEventTargetPopup, headerText, descriptionText, count, texReward, targets, sparks, Coins)

void NewDailyEventTargetPopup::OnShown() {
  NewDailyEventController::OnPlayerDataReset.Add(this, &NewDailyEventTargetPopup::ShowEvent);
  ShowEvent();
}

void NewDailyEventTargetPopup::ShowEvent() {
  auto& event = NewDailyEventController::Instance->CurrentEvent();
  auto& look = EventLook::Of(event.EventType());
  headerText->Key = look.Title;
  descriptionText->Key = look.Task;
  for (auto& target : targets) target->Sprite = NewDailyEventTypesPlaceHolder::IconOf(event.EventType());
  for (auto& spark : sparks) spark->Sprite = look.Spark;
  if (!event.eventSteps.empty()) ShowBigPrize(event.eventSteps.back());
}

void NewDailyEventTargetPopup::ShowBigPrize(const NewEventStep& last) {
  auto gifts = StepReward::GiftsOf(last);
  if (gifts.empty()) return;
  ShowGift(gifts[0], *texReward, *count);
  if (gifts[0].type == GiftType::Coin) texReward->Sprite = Coins;
}

static Routine OpenAndGoOn() {
  auto& event = *NewDailyEventController::Instance;
  auto& windows = *WindowManager::Instance;
  // Read before SetPopupViewed, so that a first viewing still counts as unknown and ends without
  // the level menu.
  bool isKnown = event.PlayerData().hasPopupViewed;
  WindowEnd how = co_await windows.OpenWindow(windows.dailyEventTarget, WindowOpenOrders::NormalPriority);
  if (!IsByPlayer(how)) co_return;
  event.SetPopupViewed();
  int next = StaticPlayerPref::LastOpenedLevel() + 1;
  // With level 20 opened last, next is 21; the menu stays shut if 21 is the level at which the
  // event opens.
  if (isKnown && next != StaticGameVariables::DailyEventOpeningLevel())
    LevelSlots::OpenMenuPlay.Raise(next, LevelUnlockManager::Instance->UnlockedLevel() >= next, false);
}
void NewDailyEventTargetPopup::Open() { WindowManager::Instance->Run(OpenAndGoOn()); }
