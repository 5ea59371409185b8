// Behaviours that hold a ball, or parts of it, still.
#include "level/balls/OnUpdateStabilizeGivenObjects.h"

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

bool OnUpdateStabilizeGivenObjects::OnAction(const BallActionData&) {
  for (auto& part : ObjsToStabilize)
    if (isLocalRotation) part->SetLocalRotation(RotationToKeep);
    else part->SetRotation(RotationToKeep);
  return true;
}
DESCRIBE(OnUpdateStabilizeGivenObjects, RotationToKeep, isLocalRotation, ObjsToStabilize)
