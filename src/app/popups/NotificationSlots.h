// What is asked of notifications. Without them the player has authorized none.
#pragma once
#include "engine/Event.h"

class NotificationSlots {
 public:
  static inline Event<bool()> AreAuthorized;
  static inline Event<void(bool isOn)> SwitchNotifications;
  static inline Event<void(int seconds, int levelsToGo)> RemindOfHarvest;  // in place of the last reminder
  static inline Event<void(int seconds)> RemindOfDailyReward;              // likewise
};
