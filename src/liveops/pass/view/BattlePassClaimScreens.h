// The windows that pay rewards of the season pass with a show. What they give is owed before they open: however they
// close, it comes.
#pragma once
#include "liveops/gifts/GivingPopup.h"

class BattlePassClaimScreen : public GivingPopup {
 protected:
  virtual std::string What() const = 0;  // it is owed for
  void ShowGifts() override;
  void Earn() override {}
  Routine LetFly() override;

  std::vector<Ref<ImageLabel>> chestRewards;  // a place for each gift
  std::vector<Ref<Object>> rows;              // of places; those without a gift are hidden
  Ref<Object> claimButton;
  float delayBetweenFlyInOuts = 0.3f;
  GiftLabels shown;
};

class BattlePassChestClaimScreen : public BattlePassClaimScreen {
 public:
  static void Open(const std::string& what);  // over all other windows, which come back after it
  void OnOpenButtonClicked();

 private:
  std::string What() const override { return what; }
  void ShowGifts() override;
  Routine LetFly() override;
  Routine Come();
  Routine SpawnRewards();
  Routine Bring(GiftType kind, Ref<ImageLabel> place);

  std::string what;
  Ref<Animator> chestAnimator;
  Ref<Object> openButton;
  float delayBetweenSpawnInOuts = 0.2f;
};
