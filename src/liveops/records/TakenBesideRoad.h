// What the player has taken on his way along the map: crops, chests, wheels. It follows him to his other devices with
// the goods that it has brought.
#pragma once
#include <limits>

#include "liveops/events/wheel/TurnedWheels.h"

struct TakenBesideRoad {
  static constexpr int all = std::numeric_limits<int>::max();  // all that he has come to
  int harvestedFromLevel = all, chestClaimLevel = all;
  WheelsTurned wheels{all, all, {}};

  void MergeWith(const TakenBesideRoad& elsewhere);

  static TakenBesideRoad LoadFromPrefs();
  void SaveToPrefs(int lastOpenedLevel) const;
};
