// The clock of the harvest. Crops ripen by levels, not by time: it is only seen when a gift halves the harvest time,
// and then runs ahead.
#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"

class HarvestTimer : public SceneSingleton<HarvestTimer> {
 public:
  static DateTime DateOfExit();  // when the last harvest began or ended, UTC; an hour ago if there was none
  static void SetDateOfExit(DateTime moment);
  static bool HarvestHalfTimeActive();

  void StartHalfTimeBoostActions();  // shows a boost that has just begun, once
  static inline bool halfTimeFastForwardAvailable = false;
  float halfTimeFastForwardTime = 2;  // seconds that it takes

 private:
  void OnEnabled() override;
  Routine WatchBoost();
  Routine HalfHarvestTimeActivator();
};
