// The chest at the end of the season pass, for who has bought it.
#include "app/audio/AudioManager.h"
#include "liveops/pass/BattlePassManager.h"
#include "liveops/pass/view/BattlePassClaimScreens.h"
#include "liveops/pass/view/BattlePassPopup.h"
#include "liveops/pass/view/BattlePassStage.h"

// The row for the chest, which has a paid side only: it asks for and claims with isFree false, and
// Item gives the same chest for either side.
class BattlePassSpecialStage : public IBattlePassStage {
 public:
  void SetStage(int index) override {
    _index = index;
    auto& pass = *BattlePassManager::Instance;
    bool isClaimed = pass.IsStageClaimed(index, false);
    // The manager may already allow the claim while the window is still animating, so the chest
    // also waits until its stage is shown as open and the locks are off.
    bool isReady = pass.CanClaim(index, false) && index < BattlePassPopup::Instance->OpenedStages() &&
                   !BattlePassPopup::AreLocksOn();
    claimReadyParticle->SetActive(isReady);
    claimButton->SetActive(isReady);
    tickIcon->SetActive(isClaimed);
    chest->Sprite = isClaimed ? openChest : closedChest;
    lockAnimator->object->SetActive(!isReady && !isClaimed);
  }
  void DropLock() override {
    // A chest not reached yet keeps its lock even after the purchase, as SetStage does.
    if (_index < BattlePassPopup::Instance->OpenedStages()) lockAnimator->Trigger("Unlock");
  }
  Ref<Object> Number() const override { return chest->object; }
  Ref<Object> Item(bool) const override { return chest->object; }

  void ChestClaim() {
    auto what = BattlePassManager::Instance->ClaimReward(_index, false);
    // An empty answer means that nothing was claimed.
    if (!what.empty()) return BattlePassChestClaimScreen::Open(what);
    // A buyer's early tap does nothing; the lock shakes only for those without the pass.
    if (BattlePassManager::IsPaidBattlePassBought()) return;
    lockAnimator->Trigger("Click");
    AudioManager::Instance->PlaySoundOneShot(MapAudioNames::BattlePassLockShake);
  }

 private:
  Ref<Picture> chest;
  Sprite closedChest, openChest;
  Ref<Object> claimButton, claimReadyParticle, tickIcon;
  Ref<Animator> lockAnimator;
  int _index = 0;
};
DESCRIBE(BattlePassSpecialStage, chest, closedChest, openChest, claimButton, claimReadyParticle, tickIcon, lockAnimator,
         ChestClaim)
