// What was given on the past days of the calendar, so that it is shown even when the economy has changed.
#pragma once
#include "foundation/rewards/Award.h"

class DailyRewardPersistence {
 public:
  struct AwardList {
    std::vector<Award> awardsPerDay;  // from the first day on
  };
  static std::vector<Award> Load();             // none if there is no file, or none that can be read
  static void Save(std::vector<Award> awards);  // as far as the disk has room: the claim counts without it
  static void Clear();
};
