/*
 * Fills the bar that offers to go on. PlayOnStage sets price, text and reward picture, OnShown
 * only what depends on the moment: the count and which of the two groups shows. So PlayOnStage has
 * to have run for the current fail count before the popup opens.
 */
#include "level/endings/LevelLosePopup.h"

#include "analytics/LevelAnalytics.h"
#include "foundation/text/Currency.h"
#include "level/endings/PlayOn.h"
#include "level/hud/GameUIManager.h"

DESCRIBE(LevelLosePopup, PlayOnAmount, rewardedPlayOnGroup, normalPlayOnGroup, PlayOnPriceText, NormalPlayOnPriceText,
         playOnText, PlayOnCountTxt, playOnTextStages, _playOnRewards, PlayOnStage)

void LevelLosePopup::OnShown() {
  GameUIManager::Instance->OpenInGameTopBarCoin();
  bool isRewarded = PlayOn::IsVideoOffered();
  PlayOnCountTxt->Text = Format("{0}", playOnRemainingCount.Get());
  rewardedPlayOnGroup->SetActive(isRewarded);
  normalPlayOnGroup->SetActive(!isRewarded);
}

int LevelLosePopup::PlayOnStage(int stage) {
  // A stage outside 1 to 3 changes nothing and returns the last amount, 0 if there was none.
  if (stage < 1 || stage > 3) return PlayOnAmount;
  PlayOnAmount = PlayOn::PriceOf(stage);
  PlayOnPriceText->Text = NormalPlayOnPriceText->Text = CurrencyText(PlayOnAmount);
  playOnText->Key = playOnTextStages.at(std::size_t(stage) - 1);
  PlayOn::ShowReward(_playOnRewards, stage);
  return PlayOnAmount;
}
