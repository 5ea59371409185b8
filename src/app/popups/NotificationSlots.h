// What is asked of notifications. Without them the player has authorized none.
#pragma once
#include "engine/Event.h"
#include "engine/Storage.h"

class NotificationSlots {
 public:
  static constexpr Stored<int> PermissionAsked{"permissionAsked"};  // 1 once the game has asked the player
  static inline Event<bool()> AreAuthorized;
  static inline Event<void(bool isOn)> SwitchNotifications;
  // Each in place of the last reminder. Without levels to go the crops are ripe; below 0 there won't be any.
  static inline Event<void(int seconds, int levelsToGo)> RemindOfHarvest;
  static inline Event<void(int seconds)> RemindOfDailyReward;
};
