/*
 * Fills one row of the season pass from its index and hands the same index to both items, which
 * work out their own state from it. The row keeps the index for later taps on its number; these
 * bring up the popover only while the stage is closed.
 */
#include "liveops/pass/view/BattlePassStage.h"

#include "liveops/pass/BattlePassManager.h"
#include "liveops/pass/view/BattlePassPopup.h"
#include "liveops/pass/view/BattlePassRewardPopover.h"
#include "liveops/pass/view/BattlePassStageItem.h"

DESCRIBE(IBattlePassStage)
DESCRIBE(BattlePassStage, levelText, levelButton, levelUnlockedIcon, levelLockedIcon, way, openWay, freeStage,
         paidStage, OnLevelButtonClicked)

void BattlePassStage::SetStage(int index) {
  _index = index;
  int opened = BattlePassPopup::Instance->OpenedStages();
  // Not checked against the row of stages, so the index must be a valid one.
  auto& stage = BattlePassManager::Instance->Stages()[std::size_t(index)];
  levelText->Text = std::to_string(index + 1);
  // The index counts from 0: with 3 stages opened, indices 0 to 2 show as unlocked and index 3,
  // labelled 4, as locked.
  levelUnlockedIcon->SetActive(index < opened);
  levelLockedIcon->SetActive(index >= opened);
  way->SetActive(index > 0);
  openWay->SetActive(index < opened);
  freeStage->SetStageItem(stage.freeBattlePass, index);
  paidStage->SetStageItem(stage.paidBattlePass, index);
}

void BattlePassStage::DropLock() { paidStage->DropLock(); }
Ref<Object> BattlePassStage::Item(bool isFree) const { return (isFree ? freeStage : paidStage)->object; }

void BattlePassStage::OnLevelButtonClicked() {
  if (_index >= BattlePassPopup::Instance->OpenedStages())
    BattlePassRewardPopover::Instance->SetVisualsAndAnimate({}, levelButton->Position(), true);
}
