#include "liveops/events/LifeView.h"

#include "engine/Text.h"
#include "foundation/time/TimeUtilities.h"
#include "liveops/events/LifeController.h"

DESCRIBE(LifeView, _statusString, InvokeEvents)

void LifeView::OnEnabled() { LifeController::LifeDataChanged.Add(this, &LifeView::InvokeEvents); }

void LifeView::InvokeEvents() {
  _statusString = StatusText();
  _lifeData = RewardSlots::CurrentLives.Ask();
  LifeDurationStringChanged.Raise(_statusString);
  LifeDataChanged.Raise(_lifeData);
}

// Asking brings the lives that are due, which then tell of themselves. Unlimited ones end silently.
void LifeView::SlowUpdate() {
  auto status = StatusText();
  if (RewardSlots::CurrentLives.Ask().HasUnlimited != _lifeData.HasUnlimited) return InvokeEvents();
  if (status == _statusString) return;
  _statusString = status;
  LifeDurationStringChanged.Raise(status);
}

void LifeView::OnFocus(bool hasFocus) {  // the player may have set the device's clock meanwhile
  if (hasFocus) SlowUpdate();
}

std::string LifeView::StatusText() {
  auto& lives = *LifeController::Instance;
  if (lives.HasUnlimitedLife()) return TimerText(lives.UnlimitedLifeDuration());
  auto next = lives.LifeCooldownDuration();
  return lives.Life >= lives.MaxLife ? Texts::Get("full") : TimerText(next);
}
