// How places on the boards look: the colours of their rows, badges, and which row is the player's own.
#pragma once
#include "engine/Complete.h"
#include "engine/Text.h"
#include "online/ranking/LeaderboardType.h"
#include "online/ranking/TumbixLeaderboardRecord.h"

struct LeaderboardRowStyle {
  bool usePlayerBar = false;  // the ground of the player's own row
  Color starsBackColor, rankColor, rankOutline, textColor, smallTextColor;
};

class LeaderboardUi {
 public:
  static bool IsInFirstThree(int rank) { return rank >= 1 && rank <= 3; }
  static const LeaderboardRowStyle& GetRowStyleFor(int rank, bool isOwner);
  static Sprite RankToBadge(int rank);           // none from the fourth place on
  static Sprite RoleToBadge(TeamUserRole role);  // only of the leader
  static TextKey RoleToText(TeamUserRole role);  // of leader and co-leaders
  static Sprite PortraitOf(const std::string& playerId);

  // The player, or the team that he is a member of.
  static bool IsOwner(const TumbixLeaderboardRecord& record, LeaderboardType type);
  static int OwnIndex(const LeaderboardRecords& records, LeaderboardType type);  // from 0; -1: neither is there

  LeaderboardRowStyle rowStyleOwner, rowStyleOwnerFirstThree, rowStyleFirstThree, rowStyleDefault;
  std::vector<Sprite> firstThreeBadgeSprites, portraits;
  Sprite ownPortrait;
  Complete<OrderedMap<TeamUserRole, Sprite>, EachThat<&CanUpdateTeam>> teamUserRoleBadgeSprites;
  Complete<OrderedMap<TeamUserRole, TextKey>, EachThat<&CanUpdateTeam>> teamUserRoleTexts;
};
