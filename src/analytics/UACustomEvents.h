// Events that mark valuable players, such as one who wins twenty levels within three days. Remote configuration says
// what they are called and when they are sent: once, as soon as a level starts with one of their conditions met.
#pragma once
#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/OrderedMap.h"

enum class RewardedCombinations { Single, Double, Multiple };

// What the conditions ask of the player.
struct UAEventData {
  static UAEventData Current();
  int CohortDays = 0;  // whole ones since the first session
  int SessionCount = 0;
  int GameplayDuration = 0;                                                    // whole minutes
  RewardedCombinations CombinationOfRewardeds = RewardedCombinations::Single;  // by the kinds of videos that were seen
  int CompletedRewardedVideo = 0;
  int LastOpenedLevel = 0;
  float TotalRevenue = 0;  // in US dollars
  bool IsPurchaser = false;
};

// Each kind has values of its own, and most a last day on which they count.
struct UACondition {
  bool isPurchaser = false;
  float ARPU = 0;
  int LevelAchievement = 0, SessionCount = 0, RewardedShow = 0;
  RewardedCombinations CombinationOfRewardeds = RewardedCombinations::Single;
  int Retention = 0;  // days
  int Duration = 0;   // minutes
  int CohortDay = 0;

  void AfterReading() { isThere = true; }
  bool isThere = false;  // else it is null in the JSON, and never met
};

struct UACustomEvent {
  std::string EventName, AdjustEventToken;
  OrderedMap<std::string, UACondition> _uaConditions;  // by kind, "LevelCondition"; those that aren't there don't count

  std::string MetCondition(const UAEventData& player) const;  // as it is reported, "From Purchaser"; "" if none is met
  void CheckIfEventCanBeSent() const;
};

struct UACustomEventList {
  std::vector<UACustomEvent> UACustomEvents;
};

class UACustomEventsController {
 public:
  static void CheckEventsCanBeSent();                                              // at each start of a level
  static inline Event<void(std::string name, std::string condition)> OnEventSent;  // "From Purchaser"
};
