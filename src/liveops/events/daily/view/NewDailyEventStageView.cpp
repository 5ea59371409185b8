/*
 * Fills one row of the step list from the event plan and the player's current step, and answers a
 * press on it. ScrollCellIndex fixes which step the row stands for; Press relies on that number
 * and reads the current step afresh.
 */
#include "liveops/events/daily/view/NewDailyEventStageView.h"

#include "liveops/events/daily/NewDailyEventController.h"
#include "liveops/events/daily/view/EventPopovers.h"

DESCRIBE(NewDailyEventStageView, claimedBackground, nextStep, texTick, texLock, step, reward, rewardParents,
         lockAnimator, number, ScrollCellIndex, Press)

static int CurrentStep() { return NewDailyEventController::Instance->PlayerData().currentStep; }

void NewDailyEventStageView::ScrollCellIndex(int index) {
  auto& steps = NewDailyEventController::Instance->CurrentEvent().eventSteps;
  // Rows run from the top down and leave out the last step: with 10 steps, index 0 gives number 8,
  // labelled 9, and index 8 gives number 0.
  int shown = int(steps.size()) - 2 - index, current = CurrentStep();
  if (index < 0 || shown < 0) return;
  number = shown;
  step->Text = std::to_string(number + 1);
  reward->Show(steps[std::size_t(number)]);
  bool isPassed = number < current;
  claimedBackground->SetActive(isPassed);
  texTick->SetActive(isPassed);
  rewardParents->Alpha = isPassed ? 0.5f : 1;
  nextStep->SetActive(number == current);
  texLock->SetActive(number > current);
}

void NewDailyEventStageView::Press() {
  int current = CurrentStep();
  if (number < current) return;
  if (number > current) lockAnimator->Trigger("Click");
  if (reward->IsChest()) reward->Open();
  else if (number > current) NewDailyEventLockPopover::Instance->ShowPopover(reward->object->Position());
}
