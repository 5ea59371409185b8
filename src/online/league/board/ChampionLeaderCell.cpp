/*
 * Fills one row of the league's board with a player, his place and the prize for it. A cell can be
 * filled again for another player, so each call sets both sides of every switch, such as the two
 * backgrounds.
 */
#include "online/league/board/ChampionLeaderCell.h"

#include "foundation/rewards/GiftTypeExtensions.h"
#include "foundation/text/Currency.h"
#include "online/ranking/LeaderboardUi.h"

DESCRIBE(ChampionLeaderCell, backgroundDefault, backgroundPlayer, rankBadge, PlayerID, PlayerName, PlayerStage,
         stageLabel, textDefault, textPlayer, smallTextDefault, smallTextPlayer, RewardParent, RewardType, RewardValue)

void ChampionLeaderCell::FillCell(const ChampionSlotData& data, int index, bool isCurrentPlayer, const Reward* reward) {
  backgroundPlayer->SetActive(isCurrentPlayer);
  backgroundDefault->SetActive(!isCurrentPlayer);
  for (auto& text : {PlayerID, PlayerName, PlayerStage}) text->Color = isCurrentPlayer ? textPlayer : textDefault;
  stageLabel->Color = isCurrentPlayer ? smallTextPlayer : smallTextDefault;

  // Places count from 1: index 0 asks for the badge of rank 1. Where there is no badge, the number
  // shows instead.
  auto badge = LeaderboardUi::RankToBadge(index + 1);
  rankBadge->object->SetActive(bool(badge));
  rankBadge->Sprite = badge;
  PlayerID->object->SetActive(!badge);
  PlayerID->Text = std::to_string(index + 1);
  PlayerName->Text = data.Name;
  PlayerStage->Text = std::to_string(data.Stage);

  RewardParent->SetActive(reward);
  // The parent is hidden by now, so an earlier prize left in the cell isn't seen.
  if (!reward) return;
  RewardType->Sprite = ToIcon(reward->Type);
  RewardValue->Text = CurrencyText(reward->Amount);
}
