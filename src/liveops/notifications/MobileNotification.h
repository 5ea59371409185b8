// The way from the game's reminders to the device: each kind has its texts, of which one is drawn, its channel and one
// place, so that a later one takes the place of the one before.
#pragma once
#include "engine/DateTime.h"

enum class NotificationName {  // the numbers are the device's ids
  HarvestTime,
  Harvest_CountDown,
  Daily_Gift,
  Welcome_1,
  Welcome_3,
  Welcome_5,
  Welcome_7,
  Pellamo_Treasure_Free,
  Piggy_Free_Finish,
  Battle_3,
  Battle_7,
  Battle_14,
  Battle_21,
  LifeFull,
  UnlimitedLife,
};

class MobileNotification {
 public:
  // Nothing as long as the player hasn't got them switched on. A levelsCount above 0 fills {0} in the texts.
  static void SendNotification(NotificationName name, DateTime time, int levelsCount = 0);
  static void CancelNotification(NotificationName name);

  static bool CheckAuthorizationStatus();  // until anybody has decided, yes
  static bool IsDecided();
  static void Switch(bool isOn);
};
