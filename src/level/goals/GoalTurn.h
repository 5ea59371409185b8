// When what was collected sets off for the top bar, how fast, and how it sounds when it lands. It lives as long as the
// flight.
#pragma once
#include <memory>
#include <vector>

#include "app/audio/SoundNames.h"
#include "engine/Event.h"
#include "level/goals/MissionEntry.h"

struct GoalTurn {
  float delay = 0, speed = 0;  // seconds; at the beginning
  bool isWaiting = true;       // it hasn't set off
  std::vector<GameAudioNames> landing{GameAudioNames::CollectObjectsExplosionSound, GameAudioNames::TopBarTargetInOut};

  // Levels of the older kind have rules of their own. Elsewhere nobody answers.
  static inline Event<std::shared_ptr<GoalTurn>(int index, MissionEntry goal)> Of;
};
