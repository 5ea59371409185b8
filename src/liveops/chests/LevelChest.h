// The window of a chest on the map: it falls in, the player opens it and takes what was in it.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/View.h"
#include "foundation/rewards/GiftAmount.h"

class LevelChest : public SceneSingleton<LevelChest, PopupEnums> {
 public:
  static std::vector<GiftAmount> Candidates();  // one of which is in it; none: there are no chests

  // --- what its buttons do, once each
  void SetIsLevelChestOpenPressed();
  void SetIsLevelChestClaimPressed();

  // --- without buttons. The window is open, and stays so; without a reward one is drawn.
  Running GiveRewardsSequence();
  Running GiveRewardsSequence(std::vector<GiftAmount> rewards);

  void ForgetRewards();  // this opening is over
  bool IsDeviceBackSafe() const override { return false; }

 private:
  void OnShown() override;
  void OnDisabled() override;
  Routine EnterLevelChestCor();
  Routine OpenLevelChestCor();
  Routine GiveRewardsCor();
  Routine GiveWithoutButtons();
  void ShowReward(GiftAmount reward);
  void OweRewards();
  Running LetRewardsFly();

  Ref<Animator> chest;
  Ref<Object> levelChestOpenButton, levelChestClaimButton;
  Ref<Object> gift;  // what came out
  Ref<Picture> giftPicture;
  Ref<Label> giftAmountText;
  std::vector<GiftAmount> InOutGifts;  // in it
  bool isClaimed = false;
};
