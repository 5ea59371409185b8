/*
 * Shows what giving up costs and offers further moves, free or for coins. OnShown picks the button
 * and the video offer, PlayOnStage sets price and reward, and PlayOnForFree hands out the moves
 * and closes the offer.
 */
#include "level/endings/GameLosePopup.h"

#include "analytics/LevelAnalytics.h"
#include "foundation/text/Currency.h"
#include "level/core/GameRelevantDatas.h"
#include "level/endings/LostItems.h"
#include "level/endings/PlayOn.h"

DESCRIBE(GameLosePopup, LoseObjectsImage, _playOnRewards, _playOnButton, _freePlayOnButton, playonText,
         rewardedPlayOnGroup, PlayOnCountTxt, PlayOnStage, ChangeCoinTexts, PlayOnForFree)

void GameLosePopup::OnShown() {
  LostItems::Show(LoseObjectsImage, true);
  bool isFree = PlayOn::IsFree();
  _freePlayOnButton->SetActive(isFree);
  _playOnButton->SetActive(!isFree);
  if (isFree) PlayOn::ShowReward(_playOnRewards, 1);
  rewardedPlayOnGroup->SetActive(PlayOn::IsVideoOffered());
  PlayOnCountTxt->Text = Format("{0}", playOnRemainingCount.Get());
}

void GameLosePopup::PlayOnStage(int stage) {
  // Stages outside 1 to 3 leave the price and the reward as they are.
  if (stage < 1 || stage > 3) return;
  ChangeCoinTexts(PlayOn::PriceOf(stage));
  PlayOn::ShowReward(_playOnRewards, stage);
}
void GameLosePopup::ChangeCoinTexts(int coins) { playonText->Text = CurrencyText(coins); }

void GameLosePopup::PlayOnForFree() {
  // IsNeeded is asked first, so that the free one isn't taken when there is no need to go on.
  if (!PlayOn::IsNeeded() || !PlayOn::TakeFreeOne()) return;
  GameRelevantDatas::Instance->SetMoveAmount(PlayOn::Moves);
  PlayOn::CloseLoseLevelPlayOnAgain();
}
