/*
 * Connects OnAction to each slot named in ActionNamesToBeCalled, and looks the ball up once, when
 * first needed.
 */
#include "level/balls/OnActionBase.h"

DESCRIBE(OnActionBase, ActionNamesToBeCalled)

// These connections end when it is disabled.
void OnActionBase::OnEnabled() {
  for (auto& name : ActionNamesToBeCalled) AttachedBall()->GetActionByName(name).Add(this, &OnActionBase::OnAction);
}

Ref<BallBase> OnActionBase::AttachedBall() {
  if (!attachedBall) attachedBall = Get<BallBase>();
  return attachedBall;
}
