/*
 * Registers the fields of life requests and help messages with DESCRIBE, and keeps each helper
 * once in helperIds by searching the list before every append.
 */
#include "online/teams/FreePlayRequest.h"

#include <algorithm>

#include "engine/Describe.h"

DESCRIBE(FreePlayRequest, messageId, ownerId, ownerDisplayName, teamId, claimedCount, claims, helperIds)
DESCRIBE(FreePlayRequests, requests)
DESCRIBE(FreePlayHelp, helperId, recipientId)

bool FreePlayRequest::HasHelped(const std::string& userId) const {
  return std::ranges::find(helperIds, userId) != helperIds.end();
}
void FreePlayRequest::AddHelper(const std::string& userId) {
  if (!HasHelped(userId)) helperIds.push_back(userId);
}
