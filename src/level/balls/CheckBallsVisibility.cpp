// Marks at the end of every frame which balls the player can see.
#include "engine/View.h"
#include "level/balls/BallManager.h"

class CheckBallsVisibility : public Component {
  void OnStart() override { Run(CheckAllBallsVisibility()); }

  Routine CheckAllBallsVisibility() {
    static constexpr float secondsUntilCameraStands = 0.5f;
    co_await Seconds(secondsUntilCameraStands);
    for (;;) {
      co_await EndOfFrame();
      Area seen = GameCamera->Seen();
      for (auto& [index, ball] : BallManager::Instance->BallsByIndex)
        if (ball) ball->isVisible = seen.Has(ball->object->Position());
    }
  }

 public:
  Ref<Camera> GameCamera;
};
DESCRIBE(CheckBallsVisibility, GameCamera)
