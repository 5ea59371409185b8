// What others may ask of the goals and tell them. MissionsManager::Instance has them.
#pragma once
#include <memory>

#include "engine/Event.h"
#include "engine/Math.h"
#include "level/goals/MissionEntry.h"

class IMissionsManager {
 public:
  virtual ~IMissionsManager() = default;

  // A goal object comes into play or leaves it. Its key is its ball's index.
  virtual void TryIncreaseCurrentlyInGame(const std::string& mainType, const std::string& subType, int objectKey) = 0;
  virtual void TryDecreaseCurrentlyInGame(const std::string& mainType, const std::string& subType, int objectKey) = 0;

  // One was collected. It counts at once, and is seen to when its picture has flown from there to its goal.
  virtual void TryIncreaseToMissions(std::string mainType, std::string subType, Vector2 startPosition) = 0;
  virtual bool TryCheckIfMissionCanSpawnMore(const std::string& mainType, const std::string& subType) const = 0;
  virtual void ForceCompleteAllMissions() = 0;
  virtual void SetIsManagerActive(bool isActive) = 0;  // off: nothing counts, nothing flies

  Event<> OnMissionsLoaded;  // they are shown
  Event<void(const std::string& mainType, const std::string& subType)> OnCanIncreaseMissionCurrentAmount;  // one more
  std::shared_ptr<MissionEntriesList> MissionEntries = std::make_shared<MissionEntriesList>();  // of the level's header
};
