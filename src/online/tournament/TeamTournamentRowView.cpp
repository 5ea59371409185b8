/*
 * Fills one row of a ranking: the LeaderboardRowView beside it draws the record, then the own
 * team's icon and the prize for the rank are set here.
 */
#include "online/tournament/TeamTournamentRowView.h"

#include "engine/ReadNumber.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "foundation/text/Currency.h"
#include "online/teams/NakamaTeamManager.h"
#include "online/tournament/TeamTournamentRewardProvider.h"

DESCRIBE(TeamTournamentRowView, level, teamIcon, reward, rewardIcon, rewardText)

void TeamTournamentRowView::SetData(TumbixLeaderboardRecord record, LeaderboardType type) {
  // A rank that is no number becomes 0. Show counts from 0, so "1" is passed on as 0.
  const int stars = record.Level(), rank = ReadNumber<int>(record.Rank).value_or(0);
  bool isTeam = type == LeaderboardType::Teams, isOwnTeam = isTeam && LeaderboardUi::IsOwner(record, type);
  record.SetStars(stars);
  // Before Show, which gets the record with the icon that the player's team has now.
  if (isOwnTeam) record.TeamAvatarIndex = NakamaTeamManager::CurrentUserTeam()->IconIndex;
  Get<LeaderboardRowView>()->Show(record, rank - 1, isTeam ? type : LeaderboardType::Players);
  level->SetActive(false);
  teamIcon->SetActive(isOwnTeam);

  auto gift = isTeam && stars > 0 ? TeamTournamentRewardProvider::GetRewardForRank(rank) : GiftAmount();
  reward->SetActive(gift.amount > 0);
  if (gift.amount <= 0) return;
  rewardIcon->Sprite = ToIcon(gift.type);
  rewardText->Text = CurrencyText(gift.amount);
}
