// Gives a ball that was pinned before it started its frozen body; any other keeps the body that it has.
#include "level/balls/OnActionBase.h"

class OnStartCheckIsPinned : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = AttachedBall();
    auto body = ball->Rigidbody;
    if (!body) return false;
    auto stored = BodyCondition::Of(*body);
    if (ball->isPinned) {
      ball->Pin();
      BodyCondition::Frozen(BodyType::Kinematic).ApplyTo(*body);
    } else {
      ball->UnPin();
      stored.ApplyTo(*body);
    }
    return true;
  }
};
DESCRIBE(OnStartCheckIsPinned)
