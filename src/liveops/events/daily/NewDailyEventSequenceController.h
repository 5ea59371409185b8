// The daily event's turn on the map. What the player doesn't know of it yet, it explains; what won levels have added,
// it shows:
//
// 1. WindowManager.dailyEventTarget, if the event is new to the player. However it closes, the player knows it then.
// 2. EngageFlightCollect, if something was added.
// 3. WindowManager.dailyEventRewardsClaimPopup, if steps were passed: it gives their gifts. The turn gives what is left
//    when code has closed it.
// 4. WindowManager.dailyEventFinished, if these were the last steps.
// 5. OnRewardGiven, if steps were passed.
//
// The turn switches input off and on by itself, also for the windows.
#pragma once
#include "engine/Event.h"
#include "engine/Routine.h"

class NewDailyEventSequenceController {
 public:
  // The bar on the map answers both while it is shown. The turn waits for what they return.
  // The gain flies into the bar. It fills up from TempLocalData to PlayerData, or, if steps were passed, to the end of
  // the last one of these.
  static inline Event<Running(int gain)> EngageFlightCollect;
  // The bar goes on with the step that runs now, from 0 to what was carried over.
  static inline Event<Running()> OnRewardGiven;
};
