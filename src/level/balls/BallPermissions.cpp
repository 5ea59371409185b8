/*
 * Compares the kind of the ball that interacted last with a list, and lets it through or stops it.
 */
#include "level/balls/BallPermissions.h"

DESCRIBE(PermissionByBallTypes, IsWhiteList, TypesToAccept)
DESCRIBE(OnExplodePermissionByBallTypes)
DESCRIBE(OnGetAffectedPermissionByBallTypes)

bool PermissionByBallTypes::OnAction(const BallActionData& data) {
  // A listed kind passes a white list (true == true) and fails otherwise (true == false); for a
  // kind not listed it is the reverse.
  return MatchesAny(TypesToAccept, data.LastInteractedBallMainType, data.LastInteractedBallSubType) == IsWhiteList;
}
bool OnGetAffectedPermissionByBallTypes::OnAction(const BallActionData& data) {
  return TypesToAccept.empty() || PermissionByBallTypes::OnAction(data);
}
