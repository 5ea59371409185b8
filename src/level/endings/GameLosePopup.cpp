#include "level/endings/GameLosePopup.h"

#include "analytics/LevelAnalytics.h"
#include "foundation/text/Currency.h"
#include "level/endings/LostItems.h"
#include "level/endings/PlayOn.h"

DESCRIBE(GameLosePopup, LoseObjectsImage, _playOnRewards, playonText, rewardedPlayOnGroup, PlayOnCountTxt, PlayOnStage,
         ChangeCoinTexts)

void GameLosePopup::OnShown() {
  LostItems::Show(LoseObjectsImage, true);
  rewardedPlayOnGroup->SetActive(PlayOn::IsVideoOffered());
  PlayOnCountTxt->Text = Format("{0}", playOnRemainingCount.Get());
}

void GameLosePopup::PlayOnStage(int stage) {
  if (stage < 1 || stage > 3) return;
  ChangeCoinTexts(PlayOn::PriceOf(stage));
  PlayOn::ShowReward(_playOnRewards, stage);
}
void GameLosePopup::ChangeCoinTexts(int coins) { playonText->Text = CurrencyText(coins); }
