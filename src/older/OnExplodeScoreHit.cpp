// Each hit scores as if the ball went with it.
#include "level/balls/OnActionBase.h"
#include "level/core/ScoreManager.h"

class OnExplodeScoreHit : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = AttachedBall();
    if (!ball->isDestroyed) ScoreManager::Instance->AddScore(ball->Score, object->Position());  // the last one anyway
    return true;
  }
};
DESCRIBE(OnExplodeScoreHit)
