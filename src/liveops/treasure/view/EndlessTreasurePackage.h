// A card of the treasure's window: what a package holds, and the button that takes it.
#pragma once
#include "app/scenes/ImageLabel.h"
#include "engine/View.h"
#include "liveops/treasure/view/EndlessTreasurePackageChest.h"

class EndlessTreasurePackage : public Component {
 public:
  void BuildPackageContent(int package, bool isLocked);
  void ClaimEndlessReward();  // says so if another package comes first
  Routine AnimateTickSign();  // it has been taken
  Routine UnlockAnimation();  // it is the next one

 private:
  void SetLocked(bool isLocked);

  int PackageIndex = 0;
  std::vector<Ref<EndlessTreasurePackageChest>> chests;
  std::vector<Ref<ImageLabel>> packageRewards;
  Ref<Object> claimButton, lockedButton;
  std::vector<Ref<Label>> prices;  // on both
  Ref<Animator> lock;
  Ref<Object> tick, sparks;
  Template notAbleToClaimNow;
};
