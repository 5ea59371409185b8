// The calendar: a gift a day, each a little better. It falls due 24 hours after the last claim. Who leaves it for 24
// hours more begins with the first day again.
#pragma once
#include "app/scenes/SceneManagement.h"
#include "engine/DateTime.h"
#include "foundation/rewards/Award.h"
#include "foundation/rewards/GiftAmount.h"

class DailyRewardManager : public LastingSingleton<DailyRewardManager> {
 public:
  // --- the gift that is due
  bool IsRewardReady = false;
  Award DailyReward;
  int DailyRewardIndex = 0;  // its day, from 0

  // Its window opens at the second visit to the map since the last claim or the start.
  Routine OpenDailyRewardPopup(float waitTime);

  // The gifts of that day, or more of them. They are owed in the frame that records the claim.
  void GivePlayerAward(const std::vector<GiftAmount>& gifts);
  static constexpr auto Debt = "DailyReward";

  // --- the calendar
  std::vector<Award> RewardsToDisplay() const;  // of a week: what was given on the past days, and what is to come
  static int NextDailyRewardIndex();            // below zero: nothing is due
  static int GetApplicableDailyRewardIndex(int daysSinceClaim);
  static int DailyRewardCount();
  static std::string LastRewardTimestamp();
  static DateTime LastRewardTime();
  static TimeSpan TimeSinceLastReward();
  void UpdateLastRewardTime(DateTime claim);

 private:
  void OnAwake() override;
  void OnMapFocused(SceneType scene);
  int firstRewardLevel = 0;
  int dailyRewardCounter = 0;  // visits to the map at which this one was due
};
