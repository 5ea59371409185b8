/*
 * Draws the event's shown state as picture, fill, text and reward. ShowStep has to run before
 * ShowProgress, because it sets the _capacity that the latter caps and divides by. All of it is
 * drawn anew on enabling and on a data reset.
 */
#include "liveops/events/daily/view/NewDailyEventPopupBar.h"

#include "liveops/events/daily/NewDailyEventController.h"

DESCRIBE(NewDailyEventPopupBar, targetImage, progressBar, progressText, remainingTimeText, reward, _step, _progress,
         _capacity)

static std::string TwoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

std::string NewDailyEventPopupBar::TimeText(TimeSpan left) {
  // Time that has run out counts as 0. For 97500 seconds, minutes is 1625 and hours 27, which
  // makes 1 day and 03 hours.
  int seconds = int(std::max(0.0, left.TotalSeconds())), minutes = seconds / 60, hours = minutes / 60;
  auto unit = [](const char* key) { return Texts::Get(key); };
  if (hours >= 24) return std::to_string(hours / 24) + unit("d") + " " + TwoDigits(hours % 24) + unit("h");
  if (hours > 0) return TwoDigits(hours) + unit("h") + " " + TwoDigits(minutes % 60) + unit("m");
  return TwoDigits(minutes) + unit("m") + " " + TwoDigits(seconds % 60);
}
void NewDailyEventPopupBar::SlowLateUpdate() {
  remainingTimeText->Text = TimeText(NewDailyEventController::Instance->RemainingTime());
}

void NewDailyEventPopupBar::OnEnabled() {
  NewDailyEventController::OnPlayerDataReset.Add(this, &NewDailyEventPopupBar::SetUIWithTempData);
  SetUIWithTempData();
}

void NewDailyEventPopupBar::SetUIWithTempData() {
  auto& event = *NewDailyEventController::Instance;
  targetImage->Sprite = NewDailyEventTypesPlaceHolder::IconOf(event.CurrentEvent().EventType());
  auto seen = event.TempLocalData();
  if (ShowStep(seen.currentStep)) ShowProgress(seen.currentProgress);
}

bool NewDailyEventPopupBar::ShowStep(int step) {
  auto& steps = NewDailyEventController::Instance->CurrentEvent().eventSteps;
  // Once all steps are passed, currentStep equals their number and ends here. A negative step
  // turns into a huge size_t and does too.
  if (std::size_t(step) >= steps.size()) return false;
  _step = step;
  _capacity = steps[std::size_t(step)].targetAmount;
  reward->Show(steps[std::size_t(step)]);
  return true;
}

void NewDailyEventPopupBar::ShowProgress(int progress) {
  // What exceeds the target is cut: 12 of 10 shows as 10/10 with a full bar.
  _progress = std::min(progress, _capacity);
  progressBar->FillAmount = float(_progress) / float(_capacity);
  ShowProgressText(_progress);
}
void NewDailyEventPopupBar::ShowProgressText(int progress) {
  progressText->Text = Format("{0}/{1}", progress, _capacity);
}
