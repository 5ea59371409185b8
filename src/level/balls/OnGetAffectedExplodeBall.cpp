/*
 * Passes a neighbour's hit on to ExplodeWithPermission with its data unchanged.
 */
#include "level/balls/OnGetAffectedExplodeBall.h"

DESCRIBE(OnGetAffectedExplodeBall)

bool OnGetAffectedExplodeBall::OnAction(const BallActionData& data) {
  AttachedBall()->ExplodeWithPermission(data);
  return true;
}
