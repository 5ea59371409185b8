/*
 * Looks up how a row is drawn, from the table in Look.json, and finds out which row is the
 * player's own. Roles and ranks without an entry give an empty sprite or text instead of an error,
 * so callers test the result.
 */
#include "online/ranking/LeaderboardUi.h"

#include "engine/Time.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/teams/NakamaTeamManager.h"

DESCRIBE(LeaderboardRowStyle, usePlayerBar, starsBackColor, rankColor, rankOutline, textColor, smallTextColor)
DESCRIBE(LeaderboardUi, rowStyleOwner, rowStyleOwnerFirstThree, rowStyleFirstThree, rowStyleDefault,
         firstThreeBadgeSprites, ownPortrait, portraits, teamUserRoleBadgeSprites, teamUserRoleTexts)

static const Table<LeaderboardUi> look{"online/ranking/Look.json"};

const LeaderboardRowStyle& LeaderboardUi::GetRowStyleFor(int rank, bool isOwner) {
  if (IsInFirstThree(rank)) return isOwner ? look->rowStyleOwnerFirstThree : look->rowStyleFirstThree;
  return isOwner ? look->rowStyleOwner : look->rowStyleDefault;
}
Sprite LeaderboardUi::RankToBadge(int rank) {
  // Ranks count from 1 and sprites from 0: rank 3 takes sprite 2, and a rank past the list takes
  // none.
  return rank >= 1 && rank <= int(look->firstThreeBadgeSprites.size()) ? look->firstThreeBadgeSprites[rank - 1]
                                                                       : Sprite();
}
Sprite LeaderboardUi::RoleToBadge(TeamUserRole role) {
  auto* badge = look->teamUserRoleBadgeSprites.Find(role);
  return badge ? *badge : Sprite();
}
TextKey LeaderboardUi::RoleToText(TeamUserRole role) {
  auto* text = look->teamUserRoleTexts.Find(role);
  return text ? *text : TextKey();
}
Sprite LeaderboardUi::PortraitOf(const std::string& playerId) {
  if (playerId == NakamaSessionProvider::UserId()) return look->ownPortrait;
  // The same id gives the same portrait within a run: a hash of 17 with 5 portraits picks number
  // 2. The check for an empty list prevents a division by zero.
  return look->portraits.empty() ? Sprite() : look->portraits[HashOf(playerId) % look->portraits.size()];
}

bool LeaderboardUi::IsOwner(const TumbixLeaderboardRecord& record, LeaderboardType type) {
  // An empty owner is ruled out first, as it would equal an empty user id.
  if (type != LeaderboardType::Teams)
    return !record.OwnerId.empty() && record.OwnerId == NakamaSessionProvider::UserId();
  auto team = NakamaTeamManager::CurrentUserTeam();
  // On the teams' board OwnerId holds a team's id, and having merely asked to join doesn't make it
  // the player's.
  return team && IsTeamMember(team->CurrentUserRole) && team->Id == record.OwnerId;
}
int LeaderboardUi::OwnIndex(const LeaderboardRecords& records, LeaderboardType type) {
  auto own = std::ranges::find_if(records, [&](auto& record) { return IsOwner(record, type); });
  // -1 means that the player, or his team, isn't in this list.
  return own == records.end() ? -1 : int(own - records.begin());
}
