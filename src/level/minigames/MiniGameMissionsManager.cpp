// The goal of a mini game. What pops counts at once, and only a spark of it flies to the bar: the clock doesn't wait.
#include "level/core/GameStateManager.h"
#include "level/goals/MissionsManager.h"
#include "level/goals/MissionsUIManager.h"
#include "level/minigames/MiniGameFylingMissionParticle.h"
#include "level/view/UIAndWorldCameraPosExchanger.h"

class MiniGameMissionsManager : public MissionsManager {
  // What still pops when the time is up saves nobody.
  void TryIncreaseToMissions(std::string mainType, std::string subType, Vector2 startPosition) override {
    if (!GameStateManager::Instance->IsOver())
      MissionsManager::TryIncreaseToMissions(std::move(mainType), std::move(subType), startPosition);
  }

  Routine FlyToGoal(int index, Sprite, Vector2 startPosition) override {
    if (!UIAndWorldCameraPosExchanger::Instance) co_return;
    Vector2 from = UIAndWorldCameraPosExchanger::ConvertWorldToUIWorldCameraPos(startPosition);
    FlyToTargetBallTemplate.Create<MiniGameFylingMissionParticle>(from)->StartFlight(
        MissionsUIManager::Instance->GetMissionUIPosition(index));
  }

 public:
  Template FlyToTargetBallTemplate;
};
DESCRIBE(MiniGameMissionsManager, FlyToTargetBallTemplate)
