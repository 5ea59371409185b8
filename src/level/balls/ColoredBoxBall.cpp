// A box that only balls of its colour can break.
#include "app/audio/AudioManager.h"
#include "level/balls/ColoredObstacle.h"
#include "level/balls/OnActionBase.h"
#include "level/core/Interaction.h"

class BallColoredBox : public ColoredObstacle {};
DESCRIBE(BallColoredBox)

class OnExplodeColoredBox : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    AttachedBall()->isDestroyed = true;
    Run(Break());
    return true;
  }
  Routine Break() {
    Interaction game("Game");
    AudioManager::Instance->PlaySound(GameAudioNames::ColoredBoxExp);
    co_await EndOfFrame();
    AttachedBall()->Destroy();
  }
};
DESCRIBE(OnExplodeColoredBox)
