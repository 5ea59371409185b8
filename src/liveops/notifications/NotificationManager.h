// Which reminders the game schedules, and when. Most are set as the player leaves, and taken back at the return.
// Nothing comes before level 12 is won, unless the player has asked for it.
#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"

class NotificationManager : public LastingSingleton<NotificationManager> {
 public:
  bool TestNotification = false;  // each comes a minute after it was scheduled

  static void SetDailyRewardNotification(int seconds);  // from now
  // Crops that ripen in so many seconds; below 1: as long as the harvest's clock takes.
  static void SendHarvestAvailableNotificationAfterHarvest(int harvestTime);

  // --- for the offers. Each does nothing before the offer's opening level.
  static void SetBattlePassNotifications();  // on four evenings of this month; whenever the player leaves
  static void CancelBattlePassNotifications();
  static void SetPiggyNotification();            // when it is full
  static void SetPellamoTreasureNotification();  // when its week begins

 private:
  void OnAwake() override;
  void OnPause(bool isPaused) override;
  void OnQuit() override { PlanReturn(); }
  static void PlanReturn();
};
