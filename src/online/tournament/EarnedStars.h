// Stars that the player has earned for his team and that the game server doesn't have yet, oldest first.
#pragma once
#include <deque>

#include "engine/DateTime.h"
#include "engine/Describe.h"

class EarnedStars {  // of one level
 public:
  EarnedStars() {}
  EarnedStars(DateTime utc, int amount);  // fails unless there are 1 to 3
  DateTime Timestamp() const { return DateTime::FromUnixSeconds(timestamp); }
  int Amount() const { return amount; }

 private:
  void ValidateAmount() const;
  void AfterReading() const { ValidateAmount(); }
  std::int64_t timestamp = 0;
  int amount = 0;
};

struct EarnedStarsQueue : std::deque<EarnedStars> {
  std::vector<EarnedStars> serializedData;  // as it lies in the file
  void BeforeWriting() { serializedData.assign(begin(), end()); }
  void AfterReading() { assign(serializedData.begin(), serializedData.end()); }
};
