// A player asks his team for lives. Mates send one each, until there are five.
#pragma once
#include "foundation/time/TimestampedData.h"

struct FreePlayRequest : TimestampedData {  // `time` is when it was made
  static constexpr int RequestAmount = 5;
  FreePlayRequest() {}

  int HelperCount() const { return int(helperIds.size()); }
  float Progress() const { return float(HelperCount()) / RequestAmount; }
  bool IsFull() const { return HelperCount() >= RequestAmount; }
  bool IsFullyClaimed() const { return IsFull() && claimedCount >= RequestAmount; }
  bool HasHelped(const std::string& userId) const;
  void AddHelper(const std::string& userId);  // each counts once

  std::string messageId;  // in the team's channel; "" until it is there
  std::string ownerId, ownerDisplayName;
  std::string teamId;                  // "" once its owner has left the team
  int claimedCount = 0;                // lives that its owner has in his bank
  std::string claims;                  // how he took them: numbers that his devices know again
  std::vector<std::string> helperIds;  // who has sent a life, in their order
};

struct FreePlayRequests {  // as the server answers
  std::vector<FreePlayRequest> requests;
};

// Tells the team that somebody has sent a life.
struct FreePlayHelp : TimestampedData {
  std::string helperId, recipientId;
};
