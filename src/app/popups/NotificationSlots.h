// What the settings ask of notifications. Without them the player has authorized none.
#pragma once
#include "engine/Event.h"

class NotificationSlots {
 public:
  static inline Event<bool()> AreAuthorized;
  static inline Event<void(bool isOn)> SwitchNotifications;
};
