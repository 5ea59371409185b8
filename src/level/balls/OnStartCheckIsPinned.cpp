// Pins a ball whose template says that it is pinned.
#include "level/balls/OnActionBase.h"

class OnStartCheckIsPinned : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = AttachedBall();
    if (!ball->Rigidbody) return false;
    if (ball->isPinned) ball->Pin();
    else ball->UnPin();
    return true;
  }
};
DESCRIBE(OnStartCheckIsPinned)
