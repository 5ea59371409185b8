// The bar of the daily event: what counts, how far the running step is, what it pays, and how long the event goes on.
// It shows as much as the player has seen so far.
#pragma once
#include "engine/DateTime.h"
#include "foundation/common/SlowBehaviour.h"
#include "liveops/events/daily/view/StepReward.h"

class NewDailyEventPopupBar : public SlowBehaviour {
 public:
  static std::string TimeText(TimeSpan left);  // "1d 03h", "05h 45m", or "45m 07" in the last hour

 protected:
  void OnEnabled() override;
  void SlowLateUpdate() override;  // the time left
  void SetUIWithTempData();
  bool ShowStep(int step);  // false, and all stays, if there is none with this number
  void ShowProgress(int progress);
  void ShowProgressText(int progress);

  Ref<Picture> targetImage, progressBar;
  Ref<Label> progressText, remainingTimeText;
  Ref<StepReward> reward;
  int _step = 0, _progress = 0, _capacity = 1;  // that are shown
};
