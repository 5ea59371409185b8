// The window of a chest on the map: it falls in, the player opens it and takes what was in it.
#pragma once
#include "engine/View.h"
#include "liveops/gifts/GivingPopup.h"

class LevelChest : public SceneSingleton<LevelChest, GivingPopup> {
 public:
  static std::vector<GiftAmount> Candidates();  // one of which is in it; none: there are no chests

  // --- what its buttons do, once each
  void SetIsLevelChestOpenPressed();
  void SetIsLevelChestClaimPressed() { ClaimGifts(); }

  // --- without buttons. The window is open, and stays so; without a reward one is drawn.
  Running GiveRewardsSequence();
  Running GiveRewardsSequence(std::vector<GiftAmount> rewards);

  void ForgetRewards() { InOutGifts.clear(); }  // this opening is over
  bool IsDeviceBackSafe() const override { return false; }

 private:
  void ShowGifts() override;
  void OnDisabled() override;
  Routine EnterLevelChestCor();
  Routine OpenLevelChestCor();
  bool CanClaim() const override { return levelChestClaimButton->IsActive(); }
  void Earn() override;
  Routine LetFly() override;
  Routine GiveWithoutButtons();
  void ShowReward(GiftAmount reward);
  Running LetRewardsFly();

  Ref<Animator> chest;
  Ref<Object> levelChestOpenButton, levelChestClaimButton;
  Ref<Object> gift;  // what came out
  Ref<Picture> giftPicture;
  Ref<Label> giftAmountText;
  std::vector<GiftAmount> InOutGifts;  // in it
};
