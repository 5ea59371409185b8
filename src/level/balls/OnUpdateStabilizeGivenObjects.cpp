/*
 * Sets the listed parts back to RotationToKeep at each action, in the world or relative to their
 * parent.
 */
#include "level/balls/OnUpdateStabilizeGivenObjects.h"

DESCRIBE(OnUpdateStabilizeGivenObjects, RotationToKeep, isLocalRotation, ObjsToStabilize)

bool OnUpdateStabilizeGivenObjects::OnAction(const BallActionData&) {
  for (auto& part : ObjsToStabilize)
    if (isLocalRotation) part->SetLocalRotation(RotationToKeep);
    else part->SetRotation(RotationToKeep);
  return true;
}
