// A step in the window of the daily event: passed, running, or locked.
#pragma once
#include "liveops/events/daily/view/StepReward.h"

class NewDailyEventStageView : public Component {
 public:
  void ScrollCellIndex(int index);  // from the top, which is the step before the last
  void Press();                     // tells what is in its chest, or that it has yet to be reached

 private:
  Ref<Object> claimedBackground, nextStep, texTick, texLock;
  Ref<Label> step;
  Ref<StepReward> reward;
  Ref<Group> rewardParents;
  Ref<Animator> lockAnimator;
  int number = 0;  // of the step, from 0
};
