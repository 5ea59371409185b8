// Balls out of sight are reported as a fault of the level's design: goals each time, others once a level.
#include "analytics/EventManager.h"
#include "level/balls/OnStartCheckVisibility.h"

static constexpr Stored<int> reportedLevel{"LevelDesignSpawnedBallVisibilityCheck"};

static auto report = OnStartCheckVisibility::Reported.Always([](const VisibilityCheckData& ball, bool isGoal) {
  int level = EventManager::CurrentLevel();
  if (reportedLevel == level && !isGoal) return;
  reportedLevel = level;
  auto at = ball.UnVisibleBallPosition;
  EventManager::SendEvent("LevelDesign_SpawnedBallVisibilityCheck",
                          {{"BallMainType", ball.BallMainType}, {"BallSubType", ball.BallSubType}},
                          EventManager::DefaultParametersIntStringCopy({{"CurrentField", ball.CurrentFieldIndex}}),
                          {{"UnVisibleBallPositionX", at.x}, {"UnVisibleBallPositionY", at.y}});
});
