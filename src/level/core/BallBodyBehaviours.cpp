// Behaviours that hold a ball, or parts of it, still.
#include "level/core/OnActionBase.h"

// Gives a ball that was pinned before it started its frozen body; any other keeps the body that it has.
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

// Parts of a ball that don't turn with it.
class OnUpdateStabilizeGivenObjects : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    for (auto& part : ObjsToStabilize)
      if (isLocalRotation) part->SetLocalRotation(RotationToKeep);
      else part->SetRotation(RotationToKeep);
    return true;
  }

 public:
  float RotationToKeep = 0;  // degrees
  bool isLocalRotation = false;
  std::vector<Ref<Object>> ObjsToStabilize;
};
DESCRIBE(OnUpdateStabilizeGivenObjects, RotationToKeep, isLocalRotation, ObjsToStabilize)
