/*
 * Shows one side of a stage and answers taps on it. SetStageItem keeps the rewards and the stage,
 * then derives the look from them, the pass manager and the popup; taps work with the kept values.
 * A tap tries to claim first, and only an empty result leads on to Explain.
 */
#include "liveops/pass/view/BattlePassStageItem.h"

#include "app/audio/AudioManager.h"
#include "app/goods/GiftLabels.h"
#include "app/goods/Goods.h"
#include "liveops/pass/BattlePassManager.h"
#include "liveops/pass/view/BattlePassPopup.h"
#include "liveops/pass/view/BattlePassRewardPopover.h"

DESCRIBE(BattlePassStageItem, isFree, rewardImage, rewardText, side, claimButtonGreen, tickIcon, look, lockAnimator,
         vipSprite, ClaimOnClick)

// --- how it looks
void BattlePassStageItem::SetStageItem(const std::vector<GiftAmount>& rewards, int index) {
  Rewards = rewards;
  stage = index;
  SetRewardVisuals();
  auto& pass = *BattlePassManager::Instance;
  // A side without an animator never counts as locked. A lock hides both the tick and the green
  // button, whatever the manager says of the stage.
  bool isLocked = lockAnimator && BattlePassPopup::AreLocksOn();
  bool isClaimed = pass.IsStageClaimed(stage, isFree) && !isLocked;
  bool isClaimable = pass.CanClaim(stage, isFree) && stage < BattlePassPopup::Instance->OpenedStages() && !isLocked;
  claimButtonGreen->SetActive(isClaimable);
  // A single gift needs this part for its amount even when there is nothing to claim.
  side->SetActive(isClaimable || Rewards.size() == 1);
  tickIcon->SetActive(isClaimed);
  look->Alpha = isClaimed ? 0.5f : 1;
  if (lockAnimator) lockAnimator->object->SetActive(isLocked);
}

void BattlePassStageItem::SetRewardVisuals() {
  rewardText->object->SetActive(Rewards.size() == 1);
  if (Rewards.size() == 1) ShowGift(Rewards[0], *rewardImage, *rewardText);
  else rewardImage->Sprite = IsVip() ? vipSprite : BattlePassPopup::Instance->GetChestSprite(stage, isFree);
}

// Needs the animator, which the free side lacks; the row calls this for its paid side alone.
void BattlePassStageItem::DropLock() { lockAnimator->Trigger("Unlock"); }

// --- taps
void BattlePassStageItem::ClaimOnClick() {
  // A copy, so the flights show the gifts as they were at the tap, even if Rewards is set anew
  // during the claim.
  auto gifts = Rewards;
  auto what = BattlePassManager::Instance->ClaimReward(stage, isFree);
  if (what.empty()) return Explain();
  BattlePassPopup::Instance->FlyClaimInOuts(gifts, rewardImage->object);
  Goods::Give(what, {});  // the counters are out of sight
}

void BattlePassStageItem::Explain() {
  if (BattlePassManager::Instance->IsStageClaimed(stage, isFree)) return;
  Log::Info("BattlePass | reward can not claimable!");
  // Comes before the lock, so a tap on the pass itself leads to the purchase without a shake.
  if (IsVip()) return BattlePassPopup::Instance->OpenBattlePassPurchasePopup();
  if (lockAnimator && BattlePassPopup::AreLocksOn()) {
    lockAnimator->Trigger("Click");
    AudioManager::Instance->PlaySoundOneShot(MapAudioNames::BattlePassLockShake);
  }
  BattlePassRewardPopover::Instance->SetVisualsAndAnimate(Rewards, object->Position(), isFree);
}
